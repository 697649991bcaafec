/*
 * Checks how a history item becomes an entry, how its last episode is named from a catalog and how
 * the progress is calculated. One helper builds a release and the other a stopped position; both
 * take their source ids from `sourceId`, so only a release built with id 2 can match the position.
 */
import { expect, test } from 'vitest'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import type { PlayerCatalog, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import {
  describeContinueWatchingEpisode,
  toContinueWatchingEntry,
  watchedPercent,
} from './continue-watching-entry'

const sourceId = (release: number) => `kodik:${String(release).padStart(64, '0')}`

/** Episode numbers by season. */
function release(id: number, seasons: Record<string, string[]>): PlayerTranslation {
  // All episodes of a release share one source id. Episode '1' has no label, which lets a test
  // reach the name made from the number.
  return {
    id,
    title: `Озвучка ${id}`,
    type: null,
    screenshots: [],
    episode_numbering: 'title',
    audio_mode: 'release',
    seasons: Object.entries(seasons).map(([number, episodes]) => ({
      number,
      episodes: episodes.map((episode) => ({
        number: episode,
        source_id: sourceId(id),
        source_token: 'token',
        display_label: episode === '1' ? null : `Эпизод ${episode}`,
        recording_id: null,
        title: null,
      })),
    })),
  }
}

/**
 * The position is fixed at 700 seconds, exactly half of the default duration.
 */
function stoppedAt(season: string, episode: string, duration: number | null = 1400) {
  return toContinueWatchingEntry({
    anime: sampleAnime(7),
    playback: {
      provider: 'kodik',
      revision: '7d0f3c4e-0000-4000-8000-000000000001',
      updated_at: '2026-01-05T10:00:00Z',
      position: {
        source_id: sourceId(2),
        season_number: season,
        episode_number: episode,
        current_time_seconds: 700,
        is_finished: false,
        duration_seconds: duration,
      },
    },
  })
}

test("the last watched episode is named as in the viewer's release", () => {
  // Comes first in the catalog and has the same episode numbers under another source id. If only
  // numbers were compared, the second case below would stop here and report 'Сезон 1', because
  // this release has two filled seasons.
  const others = release(1, { '1': ['1', '2'], '2': ['3'] })
  const describe = (seasons: Record<string, string[]>, season: string, episode: string) => {
    const catalog: PlayerCatalog = { translations: [others, release(2, seasons)] }
    return describeContinueWatchingEpisode(stoppedAt(season, episode), catalog)
  }
  expect(describe({ '1': ['2'], '2': ['3'] }, '2', '3')).toEqual({
    season: 'Сезон 2',
    episode: 'Эпизод 3',
  })
  // A season without episodes doesn't count, and an episode without a label goes by its number.
  expect(describe({ '1': ['1'], '2': [] }, '1', '1')).toEqual({ season: null, episode: 'Серия 1' })
  // Neither release has an episode 4 in season 2, so the season is dropped even though the
  // viewer's release has two.
  expect(describe({ '1': ['1'], '2': ['3'] }, '2', '4')).toEqual({
    season: null,
    episode: 'Серия 4',
  })
  expect(describeContinueWatchingEpisode(stoppedAt('1', '12'), null).episode).toBe('Серия 12')
})

test('progress is a percentage, and 0 when the duration is unknown', () => {
  expect(watchedPercent(stoppedAt('1', '1'))).toBe(50)
  // 700 of 500 seconds would be 140%, so this covers the cap.
  expect(watchedPercent(stoppedAt('1', '1', 500))).toBe(100)
  expect(watchedPercent(stoppedAt('1', '1', null))).toBe(0)
})
