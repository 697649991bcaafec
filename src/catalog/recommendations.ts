import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/query-keys'
import { fetchRecommendationFeed, fetchRecommendations } from './catalog-api'
import { distinctTitles, firstCatalogPage, nextPageWhenFull } from './discovery'
import { fetchAnimeExplore } from './title-api'

export const recommendationFeedPageSize = 20

const recommendationStaleTime = 300_000

/** The order of the ids counts: the same titles in another order are another question. */
type SeedIds = readonly number[]

/** What the server would show to somebody who likes all of these titles. */
export function useRecommendations(ids: SeedIds) {
  return useQuery({
    queryKey: animeKeys.recommendations(ids),
    queryFn: ({ signal }) => fetchRecommendations(ids, signal),
    select: distinctTitles,
    enabled: ids.length > 0,
    staleTime: recommendationStaleTime,
  })
}

export function useRelationsAndRecommendations(ids: SeedIds) {
  return useQuery({
    queryKey: animeKeys.relationsAndRecs(ids),
    queryFn: ({ signal }) => fetchAnimeExplore(ids, signal),
    enabled: ids.length > 0,
    staleTime: recommendationStaleTime,
  })
}

/** Recommendations without an end, page by page. */
export function useRecommendationFeed(ids: SeedIds) {
  return useInfiniteQuery({
    queryKey: animeKeys.recommendationsFeed(ids),
    queryFn: ({ pageParam, signal }) =>
      fetchRecommendationFeed(ids, pageParam, recommendationFeedPageSize, signal),
    enabled: ids.length > 0,
    staleTime: recommendationStaleTime,
    initialPageParam: firstCatalogPage,
    getNextPageParam: nextPageWhenFull(recommendationFeedPageSize),
  })
}
