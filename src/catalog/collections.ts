import { skipToken, useQuery } from '@tanstack/react-query'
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
  return useCatalogInfinite({
    queryKey: animeKeys.collectionInfinite(path, pageSize, startPage ?? firstCatalogPage),
    fetchPage:
      path === null ? null : (page, signal) => fetchCollectionPage(path, page, pageSize, signal),
    pageSize,
    startPage,
  })
}

export function useAnimeThemes() {
  return useQuery({
    queryKey: animeKeys.themes,
    queryFn: ({ signal }) => fetchAnimeThemes(signal),
  })
}

export function useCatalogYears() {
  return useQuery({
    queryKey: animeKeys.years,
    queryFn: ({ signal }) => fetchCatalogYears(signal),
  })
}

export function useSimilarAnime(animeId: number | null) {
  return useQuery({
    queryKey: animeKeys.similar(animeId),
    queryFn: animeId === null ? skipToken : ({ signal }) => fetchSimilarAnime(animeId, signal),
  })
}
