import { fetchTopAnime, fetchTrendingAnime } from '@/catalog/catalog-api'
import { fetchAnimeExplore } from '@/catalog/title-api'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { MatchedAnime } from '@/shared/contracts/match.contract'
import { dedupeById, shuffleItems } from '../deck/deck-lists'

/** What one side proposes for the next queue: titles like those that both liked, else what many watch. */
export async function buildMatchQueue(
  matches: readonly MatchedAnime[],
  votedIds: readonly number[],
  signal: AbortSignal,
): Promise<number[]> {
  const voted = new Set(votedIds)
  const candidates = await fetchCandidates(matches, signal)
  const open = candidates.filter(({ id }) => !voted.has(id))
  return shuffleItems(dedupeById(open)).map(({ id }) => id)
}

async function fetchCandidates(
  matches: readonly MatchedAnime[],
  signal: AbortSignal,
): Promise<AnimeResponse[]> {
  if (matches.length === 0) {
    const lists = [fetchTrendingAnime, fetchTopAnime].map((fetchList) =>
      fetchList(undefined, undefined, undefined, signal),
    )
    return (await Promise.all(lists)).flat()
  }
  const ids = matches.map(({ anilist_id }) => anilist_id)
  const { relations, recommendations } = await fetchAnimeExplore(ids, signal)
  return [...relations, ...recommendations]
}
