/*
 * Fetches anime themes, catalog years, pages of a collection and the titles similar to one anime.
 * Each function sends a GET with the caller's abort signal and passes the reply through a
 * `require…` function before returning it.
 */
import { quietCall } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  AnimeThemeCountResponse,
  CatalogYearResponse,
  SimilarAnimeResponse,
} from '@/shared/contracts/collections.contract'
import { requireAnimeId } from './anime-id'
import { catalogPageUrl } from './catalog-page-url'
import {
  requireAnimeThemeCounts,
  requireCatalogYears,
  requireSimilarAnime,
} from './collection-replies'
import { requireAnimeList } from './list-replies'

export async function fetchAnimeThemes(signal?: AbortSignal): Promise<AnimeThemeCountResponse[]> {
  return requireAnimeThemeCounts(await apiClient.get('/anime/themes', quietCall({ signal })))
}

export async function fetchCatalogYears(signal?: AbortSignal): Promise<CatalogYearResponse[]> {
  return requireCatalogYears(await apiClient.get('/anime/years', quietCall({ signal })))
}

/** One page of a theme's or a period's titles, by the path of the collection's own page. */
export async function fetchCollectionPage(
  collectionPath: string,
  page: number,
  pageSize: number,
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  // The collection's path has to begin with a slash, since it is joined to `/anime` as it is.
  const path = catalogPageUrl(`/anime${collectionPath}`, page, pageSize)
  return requireAnimeList(await apiClient.get(path, quietCall({ signal })))
}

export async function fetchSimilarAnime(
  animeId: number,
  signal?: AbortSignal,
): Promise<SimilarAnimeResponse> {
  // The id is checked before it becomes part of the path. It is handed over again with the reply,
  // so that the reply can be checked against the title that was asked for.
  const path = `/anime/${requireAnimeId(animeId)}/similar`
  return requireSimilarAnime(await apiClient.get(path, quietCall({ signal })), animeId)
}
