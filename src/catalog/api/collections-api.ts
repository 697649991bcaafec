/*
 * Loads the themes, the years, the titles of one theme or period, and the titles similar to a
 * given one. A fetch function sends the request with the query's abort signal and passes the
 * answer through a response check before returning it. The query options and hooks tie these
 * functions to cache keys.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  AnimeThemeCountResponse,
  CatalogYearResponse,
  SimilarAnimeResponse,
} from '@/shared/contracts/collections.contract'
import { requireAnimeId } from './anime-id'
import { requireAnimeList } from './anime-list-responses'
import { catalogPageUrl } from './catalog-page-url'
import {
  requireAnimeThemeCounts,
  requireCatalogYears,
  requireSimilarAnime,
} from './collection-responses'
import { firstCatalogPage, useCatalogInfinite } from './infinite-catalog-query'

export async function fetchAnimeThemes(signal?: AbortSignal): Promise<AnimeThemeCountResponse[]> {
  return requireAnimeThemeCounts(await apiClient.get('/anime/themes', withoutToast({ signal })))
}

/**
 * Exported apart from its hook, so that code outside a component can give the same key and
 * function to a query client.
 */
export const animeThemesQuery = queryOptions({
  queryKey: animeKeys.themes,
  queryFn: ({ signal }) => fetchAnimeThemes(signal),
})

export const useAnimeThemes = () => useQuery(animeThemesQuery)

export async function fetchCatalogYears(signal?: AbortSignal): Promise<CatalogYearResponse[]> {
  return requireCatalogYears(await apiClient.get('/anime/years', withoutToast({ signal })))
}

export const catalogYearsQuery = queryOptions({
  queryKey: animeKeys.years,
  queryFn: ({ signal }) => fetchCatalogYears(signal),
})

export const useCatalogYears = () => useQuery(catalogYearsQuery)

/** One page of a theme or a period, by the path of its collection page. */
export async function fetchCollectionPage(
  collectionPath: string,
  page: number,
  pageSize: number,
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  // The path is joined directly and needs its leading slash: `/a` with page 2 of 20 becomes
  // `/anime/a?page=2&per_page=20`.
  const path = catalogPageUrl(`/anime${collectionPath}`, page, pageSize)
  return requireAnimeList(await apiClient.get(path, withoutToast({ signal })))
}

/**
 * An omitted `startPage` means page 1, but null leaves the query idle, as a null `path` does.
 */
export function useCollectionInfinite(
  path: string | null,
  pageSize: number,
  startPage: number | null = firstCatalogPage,
) {
  return useCatalogInfinite({
    queryKey: animeKeys.collectionInfinite(path, pageSize, startPage ?? firstCatalogPage),
    fetchPage:
      path === null ? null : (page, signal) => fetchCollectionPage(path, page, pageSize, signal),
    pageSize,
    startPage,
  })
}

export async function fetchSimilarAnime(
  animeId: number,
  signal?: AbortSignal,
): Promise<SimilarAnimeResponse> {
  // The id is checked before it becomes part of the path. It's needed again below, to compare the
  // answer with the request.
  const path = `/anime/${requireAnimeId(animeId)}/similar`
  return requireSimilarAnime(await apiClient.get(path, withoutToast({ signal })), animeId)
}

/**
 * Without an id `skipToken` keeps the query idle, so a component can call the hook before it knows
 * the id.
 */
export function similarAnimeQuery(animeId: number | null) {
  return queryOptions({
    queryKey: animeKeys.similar(animeId),
    queryFn: animeId === null ? skipToken : ({ signal }) => fetchSimilarAnime(animeId, signal),
  })
}

export function useSimilarAnime(animeId: number | null) {
  return useQuery(similarAnimeQuery(animeId))
}
