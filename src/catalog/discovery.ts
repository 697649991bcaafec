import {
  infiniteQueryOptions,
  keepPreviousData,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { catalogFilterOptions, catalogPageLimits } from '@/shared/contracts/tables/catalog'
import {
  fetchCatalogFilterOptions,
  fetchGenreAnime,
  fetchNewAnime,
  fetchNewEpisodes,
  fetchTopAnime,
  fetchTrendingAnime,
} from './catalog-api'
import { joinPages } from './join-pages'

const { defaultPageSize } = catalogFilterOptions

export const firstCatalogPage = 1

/** A list goes on after a page that is exactly full; a misbehaving server's overfull page ends it. */
export function nextPageWhenFull(pageSize: number) {
  return (lastPage: readonly unknown[], _pages: unknown, lastPageNumber: number) => {
    const next = lastPageNumber + 1
    return lastPage.length === pageSize && Number.isSafeInteger(next) ? next : undefined
  }
}

interface CatalogPages {
  queryKey: readonly unknown[]
  /** Null for a list that the address doesn't name: nothing is asked then. */
  fetchPage: ((page: number, signal: AbortSignal) => Promise<AnimeResponse[]>) | null
  pageSize: number
  /** Null for a page number that the address gets wrong. */
  startPage: number | null
}

/** A list that grows page by page from its start page on; the pages before it are never asked for. */
export function catalogPagesQuery({ queryKey, fetchPage, pageSize, startPage }: CatalogPages) {
  return infiniteQueryOptions({
    queryKey,
    queryFn:
      fetchPage && startPage !== null
        ? ({ pageParam, signal }) => fetchPage(pageParam, signal)
        : skipToken,
    initialPageParam: startPage ?? firstCatalogPage,
    getNextPageParam: nextPageWhenFull(pageSize),
  })
}

export function useCatalogInfinite(pages: CatalogPages) {
  return useInfiniteQuery(catalogPagesQuery(pages))
}

function infiniteList(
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

export const useTrendingInfinite = infiniteList(animeKeys.trendingInfinite, fetchTrendingAnime)
export const useTopInfinite = infiniteList(animeKeys.topInfinite, fetchTopAnime)
export const useNewInfinite = infiniteList(animeKeys.newInfinite, fetchNewAnime)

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

/** A reply may name a title twice; a list shows it once. */
export function distinctTitles(titles: AnimeResponse[]): AnimeResponse[] {
  return joinPages([titles], ({ id }) => id)
}

export const episodeKey = ({ id, episode_number: number }: NewEpisodeResponse) => `${id}-${number}`

function distinctEpisodes(episodes: NewEpisodeResponse[]): NewEpisodeResponse[] {
  return joinPages([episodes], episodeKey)
}

function shelf(
  keyOf: (page: number, size: number) => readonly unknown[],
  fetchPage: typeof fetchTrendingAnime,
) {
  return (size: number) =>
    useQuery({
      queryKey: keyOf(firstCatalogPage, size),
      queryFn: ({ signal }) => fetchPage(firstCatalogPage, size, undefined, signal),
      select: distinctTitles,
    })
}

export const useTrendingShelf = shelf(animeKeys.trending, fetchTrendingAnime)
export const useTopShelf = shelf(animeKeys.top, fetchTopAnime)
export const useNewestShelf = shelf(animeKeys.newest, fetchNewAnime)

export function useNewEpisodes(
  startAt: string,
  endAt: string,
  limit: number = catalogPageLimits.homeEpisodeLimit,
) {
  return useQuery({
    queryKey: animeKeys.newEpisodes(startAt, endAt, limit),
    queryFn: ({ signal }) => fetchNewEpisodes(startAt, endAt, limit, signal),
    select: distinctEpisodes,
    // Right after the first picture the server's days give way to the viewer's own; the cards stay.
    placeholderData: keepPreviousData,
  })
}

export function useCatalogFilterOptions(enabled: boolean) {
  return useQuery({
    queryKey: animeKeys.filterOptions,
    queryFn: ({ signal }) => fetchCatalogFilterOptions(signal),
    enabled,
  })
}
