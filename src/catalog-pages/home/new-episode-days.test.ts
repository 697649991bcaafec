/*
 * Checks that grouping sorts episodes by format, keeps the input order among equal ranks and
 * splits days by the given time zone.
 */
import { expect, test } from 'vitest'
import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { groupNewEpisodesByDay } from './new-episode-days'

const episode = (id: number, format: AnimeFormat | null, released_at: string) => ({
  ...sampleAnime(id),
  format,
  episode_number: 1,
  released_at,
})

test("new episodes are grouped by the viewer's day, series first", () => {
  const items = [
    episode(1, 'MOVIE', '2026-01-05T10:00:00Z'),
    episode(2, 'TV_SHORT', '2026-01-05T11:00:00Z'),
    episode(3, null, '2026-01-05T12:00:00Z'),
    episode(4, 'TV', '2026-01-05T22:30:00Z'),
    episode(5, 'ONA', '2026-01-05T13:00:00Z'),
    episode(6, 'TV', '2026-01-05T14:00:00Z'),
  ]
  // Moscow is three hours ahead of UTC, so episode 4, released at 22:30 UTC on the 5th, falls at
  // 01:30 on the 6th.
  const inMoscow = groupNewEpisodesByDay(items, 'Europe/Moscow')
  const idsOf = (list: { id: number }[] = []) => list.map(({ id }) => id)
  // Episodes 4 and 6 are both TV and keep their input order, as do 1 and 3, which share the last
  // rank.
  expect(idsOf(inMoscow.all)).toEqual([4, 6, 5, 2, 1, 3])
  expect(idsOf(inMoscow.byDate.get('2026-01-05'))).toEqual([6, 5, 2, 1, 3])
  expect(idsOf(inMoscow.byDate.get('2026-01-06'))).toEqual([4])
  // London is on UTC in January, so all six stay on the 5th.
  const inLondon = groupNewEpisodesByDay(items, 'Europe/London')
  expect([...inLondon.byDate.keys()]).toEqual(['2026-01-05'])
})
