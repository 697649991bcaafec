import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'

interface SeededJob {
  /** Minutes from one start to the next, and from start to end. */
  every: number
  takes: number
  /** Minutes since the last start. Without it the job has never run. */
  startedAgo?: number
  /** The error of every run until the job is reset. */
  fault?: string
  paused?: true
}

export const seededJobs: Record<SyncJobName, SeededJob> = {
  episode_notifications: { every: 5, takes: 0.5, startedAgo: 3 },
  catalog_full_sync: { every: 720, takes: 95, startedAgo: 41 },
  'surface_snapshot_sync:trending': { every: 30, takes: 1, startedAgo: 12 },
  'surface_snapshot_sync:new': { every: 30, takes: 1, startedAgo: 11 },
  'surface_snapshot_sync:top': { every: 360, takes: 2, startedAgo: 205 },
  'surface_snapshot_sync:genre': { every: 360, takes: 9, startedAgo: 4 },
  edges_sync: { every: 1440, takes: 38, startedAgo: 611 },
  shikimori_translation_sync: {
    every: 240,
    takes: 3,
    startedAgo: 96,
    fault:
      'TranslationBatchError: 3 of 120 titles rejected (ids 402, 411, 530); upstream answered 429 Too Many Requests, retry_after=600; last cursor=9f41c07be2a84d1f; the batch was rolled back and nothing of it has been written to the catalogue',
  },
  episode_releases_sync: { every: 10, takes: 1, startedAgo: 6 },
  anime_episode_metadata_sync: { every: 180, takes: 22, startedAgo: 77 },
  completion_backfill: { every: 1440, takes: 15, paused: true, startedAgo: 3050 },
  player_catalog_sync: { every: 360, takes: 48, startedAgo: 130 },
  tmdb_artwork_sync: { every: 720, takes: 64, startedAgo: 302 },
  tmdb_episode_previews_sync: {
    every: 120,
    takes: 2,
    startedAgo: 35,
    fault: 'TMDB_UNAVAILABLE: connect timeout after 10s',
  },
  streamer_recordings_sync: { every: 60, takes: 4, startedAgo: 22 },
  game_run_cleanup: { every: 1440, takes: 1 },
}
