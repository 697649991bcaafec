/*
 * Asks the server for titles that go with a list of seed ids: a plain list, a list together with
 * relations, and a feed in pages. The fetch functions answer an empty list of ids themselves;
 * otherwise they validate the body, post it and check the response. The hooks are disabled without
 * ids too, so the early returns serve direct callers and a manual refetch.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  validateAnimeIdsRequest,
  validateRecommendationFeedRequest,
} from '@/shared/contracts/catalog.contract'
import type { AnimeExploreResponse } from '@/shared/contracts/discovery.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { catalogFilterOptions } from '@/shared/contracts/tables/catalog'
import { requireAnimeExplore } from './anime-detail-responses'
import { requireAnimeList } from './anime-list-responses'
import { firstCatalogPage, nextPageWhenFull } from './infinite-catalog-query'
import { distinctTitles } from './join-pages'

/**
 * Used both for the request and for `nextPageWhenFull`. If the two differed, a full page would
 * look short or too long, and the feed would end after it.
 */
export const recommendationFeedPageSize = 20

/**
 * In milliseconds, so five minutes. Until then a remounted component uses the cached answer
 * without a new request.
 */
const recommendationStaleTime = 300_000

/** The order matters: the same ids in another order are another query. */
type SeedIds = readonly number[]

export async function fetchRecommendations(
  ids: readonly number[],
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  if (ids.length === 0) return []
  const body = requireValid(
    { ids },
    validateAnimeIdsRequest,
    'Некорректный список аниме для рекомендаций',
  )
  return requireAnimeList(
    await apiClient.postQuery('/anime/recommendations', body, withoutToast({ signal })),
  )
}

/**
 * The cache keeps the answer as it was received. `select` works on what the component reads, so
 * the titles 5, 7, 5 are shown as 5, 7.
 */
export function useRecommendations(ids: SeedIds) {
  return useQuery({
    queryKey: animeKeys.recommendations(ids),
    queryFn: ({ signal }) => fetchRecommendations(ids, signal),
    select: distinctTitles,
    enabled: ids.length > 0,
    staleTime: recommendationStaleTime,
  })
}

export async function fetchAnimeExplore(
  ids: readonly number[],
  signal?: AbortSignal,
): Promise<AnimeExploreResponse> {
  // Has the shape of a real answer, so callers can read both lists without a special case.
  if (ids.length === 0) return { relations: [], recommendations: [] }
  const body = requireValid(
    { ids },
    validateAnimeIdsRequest,
    'Некорректный список аниме для поиска связей',
  )
  return requireAnimeExplore(
    await apiClient.postQuery('/anime/explore', body, withoutToast({ signal })),
  )
}

export function useRelationsAndRecommendations(ids: SeedIds) {
  return useQuery({
    queryKey: animeKeys.relationsAndRecs(ids),
    queryFn: ({ signal }) => fetchAnimeExplore(ids, signal),
    enabled: ids.length > 0,
    staleTime: recommendationStaleTime,
  })
}

export async function fetchRecommendationFeed(
  ids: readonly number[],
  page: number,
  pageSize: number = catalogFilterOptions.defaultPageSize,
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  if (ids.length === 0) return []
  const body = requireValid(
    { ids, page, per_page: pageSize },
    validateRecommendationFeedRequest,
    'Некорректный запрос ленты рекомендаций',
  )
  return requireAnimeList(
    await apiClient.postQuery('/anime/recommendations/feed', body, withoutToast({ signal })),
  )
}

/**
 * The pages keep any repeated titles, because `nextPageWhenFull` needs their received length: 20
 * titles on page 1 lead to page 2, and 19 end the feed.
 */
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
