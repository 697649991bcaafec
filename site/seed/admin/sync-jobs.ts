/*
 * Gives each sync job its rhythm, the age of its last start and, for some jobs, an error or a
 * pause. Ages are minutes rather than dates, so the table holds no fixed point in time. The
 * `Record` over `SyncJobName` makes the compiler demand an entry for every job name.
 */
import type { SyncJobName } from '@/shared/contracts/tables/sync-jobs'

interface SeededJob {
  /** Minutes from one start to the next, and from start to end. */
  interval: number
  /**
   * Read with `startedAgo`, this tells a run in progress from a finished one. `catalog_full_sync`
   * takes 95 minutes and began 41 minutes ago, so 54 remain; `edges_sync` takes 38 and began 611
   * ago, so it is over.
   */
  duration: number
  /** Minutes since the last start. Without it the job has never run. */
  startedAgo?: number
  /** The error of every run until the job is reset. */
  error?: string
  /**
   * A job that isn't paused leaves this out, as the type doesn't accept `false`.
   */
  paused?: true
}

export const seededJobs: Record<SyncJobName, SeededJob> = {
  episode_notifications: { interval: 5, duration: 0.5, startedAgo: 3 },
  catalog_full_sync: { interval: 720, duration: 95, startedAgo: 41 },
  'surface_snapshot_sync:trending': { interval: 30, duration: 1, startedAgo: 12 },
  'surface_snapshot_sync:new': { interval: 30, duration: 1, startedAgo: 11 },
  'surface_snapshot_sync:top': { interval: 360, duration: 2, startedAgo: 205 },
  'surface_snapshot_sync:genre': { interval: 360, duration: 9, startedAgo: 4 },
  edges_sync: { interval: 1440, duration: 38, startedAgo: 611 },
  shikimori_translation_sync: {
    interval: 240,
    duration: 3,
    startedAgo: 96,
    error:
      'TranslationBatchError: 3 of 120 titles rejected (ids 402, 411, 530); upstream answered 429 Too Many Requests, retry_after=600; last cursor=9f41c07be2a84d1f; the batch was rolled back and nothing of it has been written to the catalogue',
  },
  episode_releases_sync: { interval: 10, duration: 1, startedAgo: 6 },
  anime_episode_metadata_sync: { interval: 180, duration: 22, startedAgo: 77 },
  completion_backfill: { interval: 1440, duration: 15, paused: true, startedAgo: 3050 },
  player_catalog_sync: { interval: 360, duration: 48, startedAgo: 130 },
  tmdb_artwork_sync: { interval: 720, duration: 64, startedAgo: 302 },
  tmdb_episode_previews_sync: {
    interval: 120,
    duration: 2,
    startedAgo: 35,
    error: 'TMDB_UNAVAILABLE: connect timeout after 10s',
  },
  streamer_recordings_sync: { interval: 60, duration: 4, startedAgo: 22 },
  game_run_cleanup: { interval: 1440, duration: 1 },
}
