/*
 * Collects candidate titles and returns their ids in random order. Titles related to the matches
 * come first; if none of them is left to vote on, the popular lists are read page by page until
 * one has an unvoted title or brings nothing new.
 */
import { fetchTopAnime, fetchTrendingAnime } from '@/catalog/api/catalog-api'
import { fetchAnimeExplore } from '@/catalog/api/recommendations-api'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { MatchedAnime } from '@/shared/contracts/match.contract'
import { dedupeById, shuffleItems } from '../deck/shuffle-and-dedupe'

/** The titles that this side proposes for the next queue: related to the matches, else popular ones. */
export async function buildMatchQueue(
  matches: readonly MatchedAnime[],
  votedIds: readonly number[],
  signal: AbortSignal,
): Promise<number[]> {
  const voted = new Set(votedIds)
  const isNotVoted = ({ id }: AnimeResponse) => !voted.has(id)
  let remaining = matches.length > 0 ? (await fetchRelated(matches, signal)).filter(isNotVoted) : []
  // Related titles run out, the catalogue doesn't.
  const seenIds = new Set<number>()
  // The loop is skipped when related titles remain. It stops at the first page with an unvoted
  // title, so the pages aren't added up.
  for (let page = 1; remaining.length === 0; page += 1) {
    const popular = await fetchPopular(page, signal)
    // Some lists repeat their last page.
    if (popular.every(({ id }) => seenIds.has(id))) break
    // Voted titles are recorded too, since a page of voted titles is still progress.
    for (const { id } of popular) seenIds.add(id)
    remaining = popular.filter(isNotVoted)
  }
  // A title can be in both source lists, so duplicates are dropped first.
  return shuffleItems(dedupeById(remaining)).map(({ id }) => id)
}

async function fetchPopular(page: number, signal: AbortSignal): Promise<AnimeResponse[]> {
  // Both lists are requested at once, and a failure of either fails the page.
  const lists = [fetchTrendingAnime, fetchTopAnime].map((fetchList) =>
    fetchList(page, undefined, undefined, signal),
  )
  return (await Promise.all(lists)).flat()
}

async function fetchRelated(
  matches: readonly MatchedAnime[],
  signal: AbortSignal,
): Promise<AnimeResponse[]> {
  const ids = matches.map(({ anilist_id }) => anilist_id)
  const { relations, recommendations } = await fetchAnimeExplore(ids, signal)
  return [...relations, ...recommendations]
}
