/** Titles and descriptions of the background jobs in the administration. */
export const syncJobLabels = {
  episode_notifications: 'Уведомления о новых сериях',
  catalog_full_sync: 'Полная синхронизация каталога',
  'surface_snapshot_sync:trending': 'Снимок: в тренде',
  'surface_snapshot_sync:new': 'Снимок: новинки',
  'surface_snapshot_sync:top': 'Снимок: топ',
  'surface_snapshot_sync:genre': 'Снимок: по жанрам',
  edges_sync: 'Синхронизация связей',
  shikimori_translation_sync: 'Синхронизация переводов',
  episode_releases_sync: 'Синхронизация новых серий',
  anime_episode_metadata_sync: 'Метаданные серий (Tenrai)',
  completion_backfill: 'Досчёт завершённых аниме',
  player_catalog_sync: 'Проверка источников видео',
  tmdb_artwork_sync: 'Постеры и баннеры TMDB',
  tmdb_episode_previews_sync: 'Превью серий TMDB',
  streamer_recordings_sync: 'Записи стримеров: Яндекс Диск',
  game_run_cleanup: 'Очистка старых игровых забегов',
} as const

/**
 * Derived from the keys above, so a job added there with its title joins this union by itself.
 */
export type SyncJobName = keyof typeof syncJobLabels

/**
 * Object.keys returns plain strings, hence the cast; it holds because the literal has no keys
 * outside the union. The names keep the order in which they are written above, since none of them
 * is an integer-like key.
 */
export const syncJobNames = Object.keys(syncJobLabels) as SyncJobName[]
