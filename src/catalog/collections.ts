/*
 * Wraps the collection requests in React Query options and hooks. The exported options let code
 * outside a component use the same key and fetch function as the hooks. A null path or id stands
 * for nothing to fetch, so a component can call the hook unconditionally.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/query-keys'
import {
  fetchAnimeThemes,
  fetchCatalogYears,
  fetchCollectionPage,
  fetchSimilarAnime,
} from './collections-api'
import { firstCatalogPage, useCatalogInfinite } from './discovery'

/** The titles of a theme or a period, by the path of its page. */
export function useCollectionInfinite(
  path: string | null,
  pageSize: number,
  startPage: number | null = firstCatalogPage,
) {
  // The default replaces only `undefined`, so `startPage` can still be null here. The key then
  // uses the first page, while the null itself is passed on.
  return useCatalogInfinite({
    queryKey: animeKeys.collectionInfinite(path, pageSize, startPage ?? firstCatalogPage),
    fetchPage:
      path === null ? null : (page, signal) => fetchCollectionPage(path, page, pageSize, signal),
    pageSize,
    startPage,
  })
}

export const animeThemesQuery = queryOptions({
  queryKey: animeKeys.themes,
  // Passing the signal on lets React Query abort the request when the query is cancelled.
  queryFn: ({ signal }) => fetchAnimeThemes(signal),
})

export const useAnimeThemes = () => useQuery(animeThemesQuery)

export const catalogYearsQuery = queryOptions({
  queryKey: animeKeys.years,
  queryFn: ({ signal }) => fetchCatalogYears(signal),
})

export const useCatalogYears = () => useQuery(catalogYearsQuery)

/**
 * For a null id, `skipToken` keeps the query from running.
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
