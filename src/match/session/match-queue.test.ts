/*
 * Runs buildMatchQueue against a small fake catalogue and checks which ids it proposes as the
 * votes use up one source after another.
 */
import { expect, test, vi } from 'vitest'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { MatchedAnime } from '@/shared/contracts/match.contract'
import { buildMatchQueue } from './match-queue'

const titles = (...ids: number[]) => ids.map((id) => ({ id }) as AnimeResponse)

// Page 1 holds 1, 2 and 5, and page 2 adds 3 and 4. Page 3 brings nothing new, which ends the
// search in the last case.
vi.mock('@/catalog/api/catalog-api', () => ({
  fetchTrendingAnime: async (page: number) => (page === 1 ? titles(1, 2) : titles(3, 4)),
  // Repeats its only page.
  fetchTopAnime: async () => titles(2, 5),
}))
vi.mock('@/catalog/api/recommendations-api', () => ({
  fetchAnimeExplore: async () => ({ relations: titles(8), recommendations: titles(8, 9) }),
}))

const match = { anilist_id: 7 } as MatchedAnime
test.each([
  ['without matches, popular titles', [], [], [1, 2, 5]],
  ['with a match, related titles', [match], [7, 9], [8]],
  ['after those, the catalogue', [match], [7, 8, 9, 1], [2, 5]],
  ['then its next pages', [match], [7, 8, 9, 1, 2, 5, 3], [4]],
  ['until nothing is left', [match], [7, 8, 9, 1, 2, 5, 3, 4], []],
])('%s', async (_name, matches, voted, proposed) => {
  // The ids come back shuffled, so they are sorted before the comparison.
  const ids = await buildMatchQueue(matches, voted, new AbortController().signal)
  expect(ids.toSorted()).toEqual(proposed)
})
