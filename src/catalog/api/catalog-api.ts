/*
 * Fetches catalog lists, new episodes and filter options, and wraps the requests in query hooks. A
 * request goes through apiClient, and its response is checked before it is returned, so only valid
 * data reaches the cache. The trending, top and new lists differ just in path and key, and are
 * therefore built by shared factories: one for the request, one for an endless list and one for a
 * shelf with a single page. The hooks pass on the query's abort signal, which cancels requests
 * that are no longer needed.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  type CatalogFilterOptionsResponse,
  type CatalogFilters,
  validateCatalogFilterOptions,
  validateNewEpisodesRequest,
} from '@/shared/contracts/catalog.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { catalogFilterOptions, catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { requireAnimeList, requireNewEpisodes } from './anime-list-responses'
import { catalogPageUrl } from './catalog-page-url'
import { firstCatalogPage, useCatalogInfinite } from './infinite-catalog-query'
import { distinctTitles, joinPages } from './join-pages'

const { defaultPageSize } = catalogFilterOptions

type FetchCatalogPage = (
  page?: number,
  pageSize?: number,
  filters?: CatalogFilters,
  signal?: AbortSignal,
) => Promise<AnimeResponse[]>

/**
 * Binds a path to the common way of loading a page. The returned function is async, so an error
 * thrown while the URL is built reaches the caller as a rejected promise, like a failed request.
 */
function listFetcher(path: string): FetchCatalogPage {
  return async (page = 1, pageSize = defaultPageSize, filters, signal) => {
    const url = catalogPageUrl(path, page, pageSize, filters)
    return requireAnimeList(await apiClient.get(url, withoutToast({ signal })))
  }
}

export const fetchTrendingAnime = listFetcher('/anime/trending')
export const fetchTopAnime = listFetcher('/anime/top')
export const fetchNewAnime = listFetcher('/anime/new')

/**
 * Makes a hook for an endless list. Page size, filters and start page are all part of the key, so
 * lists that differ in one of them don't mix. A null start page is passed on as null, but the key
 * holds firstCatalogPage in its place, so both cases have the same key.
 */
function infiniteListHook(
  keyOf: (pageSize: number, filters?: CatalogFilters, startPage?: number) => readonly unknown[],
  fetchPage: typeof fetchTrendingAnime,
) {
  return (
    pageSize: number = defaultPageSize,
    filters?: CatalogFilters,
    startPage: number | null = firstCatalogPage,
  ) =>
    useCatalogInfinite({
      queryKey: keyOf(pageSize, filters, startPage ?? firstCatalogPage),
      fetchPage: (page, signal) => fetchPage(page, pageSize, filters, signal),
      pageSize,
      startPage,
    })
}

export const useTrendingInfinite = infiniteListHook(animeKeys.trendingInfinite, fetchTrendingAnime)
export const useTopInfinite = infiniteListHook(animeKeys.topInfinite, fetchTopAnime)
export const useNewInfinite = infiniteListHook(animeKeys.newInfinite, fetchNewAnime)

/**
 * Makes a hook for a shelf, which loads only the first page. Repeated titles are removed by
 * select, after caching, so the cache keeps the response as it came.
 */
function shelfHook(
  keyOf: (page: number, size: number) => readonly unknown[],
  fetchPage: typeof fetchTrendingAnime,
) {
  return (size: number) =>
    useQuery({
      queryKey: keyOf(firstCatalogPage, size),
      // The undefined holds the place of the filters; without it the signal would be taken for
      // them.
      queryFn: ({ signal }) => fetchPage(firstCatalogPage, size, undefined, signal),
      select: distinctTitles,
    })
}

export const useTrendingShelf = shelfHook(animeKeys.trending, fetchTrendingAnime)
export const useTopShelf = shelfHook(animeKeys.top, fetchTopAnime)
export const useNewestShelf = shelfHook(animeKeys.newest, fetchNewAnime)

export async function fetchGenreAnime(
  genre: string,
  ...request: Parameters<FetchCatalogPage>
): Promise<AnimeResponse[]> {
  // Only values from the filter table pass, not labels: 'Экшен' is refused before a request is
  // sent.
  if (!catalogFilterOptions.genres.some(({ value }) => value === genre)) {
    throw new TypeError('Неизвестная категория каталога')
  }
  // The genre becomes one path segment, so it has to be escaped: 'Mahou Shoujo' is sent as
  // Mahou%20Shoujo. Page, size, filters and signal go on unchanged, and listFetcher fills in the
  // defaults.
  return listFetcher(`/anime/genre/${encodeURIComponent(genre)}`)(...request)
}

/**
 * Hooks can't be called conditionally, so a page without a genre still calls this one with null.
 * The query then gets null in place of a fetch function.
 */
export function useGenreInfinite(
  genre: string | null,
  pageSize: number = defaultPageSize,
  filters?: CatalogFilters,
  startPage: number | null = firstCatalogPage,
) {
  return useCatalogInfinite({
    queryKey: animeKeys.genreInfinite(genre, pageSize, filters, startPage ?? firstCatalogPage),
    fetchPage:
      genre === null
        ? null
        : (page, signal) => fetchGenreAnime(genre, page, pageSize, filters, signal),
    pageSize,
    startPage,
  })
}

export async function fetchNewEpisodes(
  startAt: string,
  endAt: string,
  limit: number = catalogPageLimits.homeEpisodeLimit,
  signal?: AbortSignal,
): Promise<NewEpisodeResponse[]> {
  // The bounds and the limit are checked together before sending. A bound such as '2026-03-01',
  // without a time, is rejected here.
  requireValid(
    { start_at: startAt, end_at: endAt, limit },
    validateNewEpisodesRequest,
    'Некорректный запрос расписания эпизодов',
  )
  const query = new URLSearchParams({ start_at: startAt, end_at: endAt, limit: String(limit) })
  return requireNewEpisodes(
    await apiClient.get(`/anime/new-episodes?${query}`, withoutToast({ signal })),
  )
}

/**
 * The id alone is not enough, since a title can have several episodes in one period: episode 8 of
 * title 7 gives '7-8'.
 */
export const episodeKey = ({ id, episode_number: number }: NewEpisodeResponse) => `${id}-${number}`

function distinctEpisodes(episodes: NewEpisodeResponse[]): NewEpisodeResponse[] {
  return joinPages([episodes], episodeKey)
}

/**
 * Each pair of bounds has its own cache entry, so callers should pass stable strings. A time taken
 * anew on each render would start a new request each time.
 */
export function useNewEpisodes(
  startAt: string,
  endAt: string,
  limit: number = catalogPageLimits.homeEpisodeLimit,
) {
  return useQuery({
    queryKey: animeKeys.newEpisodes(startAt, endAt, limit),
    queryFn: ({ signal }) => fetchNewEpisodes(startAt, endAt, limit, signal),
    select: distinctEpisodes,
    // After hydration the viewer's own days replace the server's; the cards stay meanwhile.
    placeholderData: keepPreviousData,
  })
}

export async function fetchCatalogFilterOptions(
  signal?: AbortSignal,
): Promise<CatalogFilterOptionsResponse> {
  return requireValid(
    await apiClient.get('/anime/filter-options', withoutToast({ signal })),
    validateCatalogFilterOptions,
    'Некорректные годы каталога',
  )
}

/**
 * While enabled is false, no request is sent, so a caller can wait until the options are needed.
 * The key has no arguments, because the options are the same for all callers, which share one
 * cache entry.
 */
export function useCatalogFilterOptions(enabled: boolean) {
  return useQuery({
    queryKey: animeKeys.filterOptions,
    queryFn: ({ signal }) => fetchCatalogFilterOptions(signal),
    enabled,
  })
}
