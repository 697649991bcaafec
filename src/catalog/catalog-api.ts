/*
 * Reads the catalog through the API client: search, paged lists, new episodes, recommendations and
 * filter options. Search text, genres, episode ranges and recommendation requests are checked
 * before anything is sent, and each reply passes through a check before it is returned, so bad
 * input or a bad reply rejects the promise. The paged lists share `pagesOf`, which turns a path
 * into a fetch function.
 */
import { quietCall } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  type CatalogFilterOptionsResponse,
  type CatalogFilters,
  validateAnimeIdsRequest,
  validateAnimeSearchQuery,
  validateCatalogFilterOptions,
  validateNewEpisodesRequest,
  validateRecommendationFeedRequest,
} from '@/shared/contracts/catalog.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { catalogFilterOptions, catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { trimText } from '@/shared/contracts/tables/text'
import { catalogPageUrl } from './catalog-page-url'
import { requireAnimeList, requireNewEpisodes } from './list-replies'

const { defaultPageSize } = catalogFilterOptions

async function fetchAnimeList(path: string, signal?: AbortSignal): Promise<AnimeResponse[]> {
  return requireAnimeList(await apiClient.get(path, quietCall({ signal })))
}

export async function searchAnime(text: string, signal?: AbortSignal): Promise<AnimeResponse[]> {
  // The trimmed text is both what is validated and what is sent. Encoding it keeps a `&` or `#` in
  // the text from ending the parameter early.
  const query = { q: trimText(text) }
  const { q } = requireValid(query, validateAnimeSearchQuery, 'Введите текст для поиска аниме')
  return fetchAnimeList(`/anime/search?q=${encodeURIComponent(q)}`, signal)
}

type FetchCatalogPage = (
  page?: number,
  pageSize?: number,
  filters?: CatalogFilters,
  signal?: AbortSignal,
) => Promise<AnimeResponse[]>

/**
 * The defaults stand in for `undefined`, so a caller can leave out the page size and still give
 * filters or a signal after it.
 */
function pagesOf(path: string): FetchCatalogPage {
  return async (page = 1, pageSize = defaultPageSize, filters, signal) =>
    fetchAnimeList(catalogPageUrl(path, page, pageSize, filters), signal)
}

export const fetchTrendingAnime = pagesOf('/anime/trending')
export const fetchTopAnime = pagesOf('/anime/top')
export const fetchNewAnime = pagesOf('/anime/new')

export async function fetchGenreAnime(
  genre: string,
  ...request: Parameters<FetchCatalogPage>
): Promise<AnimeResponse[]> {
  // Only a genre from the filter options gets into the path. For another value the promise rejects
  // and no request is made.
  if (!catalogFilterOptions.genres.some(({ value }) => value === genre)) {
    throw new TypeError('Неизвестная категория каталога')
  }
  return pagesOf(`/anime/genre/${encodeURIComponent(genre)}`)(...request)
}

export async function fetchNewEpisodes(
  startAt: string,
  endAt: string,
  limit: number = catalogPageLimits.homeEpisodeLimit,
  signal?: AbortSignal,
): Promise<NewEpisodeResponse[]> {
  // Called only for its error: the query below is built from the same three arguments once they
  // have passed.
  requireValid(
    { start_at: startAt, end_at: endAt, limit },
    validateNewEpisodesRequest,
    'Некорректный запрос расписания эпизодов',
  )
  // `URLSearchParams` encodes the values, which matters for a time with an offset: a bare `+` in a
  // query would be read as a space.
  const query = new URLSearchParams({ start_at: startAt, end_at: endAt, limit: String(limit) })
  return requireNewEpisodes(
    await apiClient.get(`/anime/new-episodes?${query}`, quietCall({ signal })),
  )
}

export async function fetchRecommendations(
  ids: readonly number[],
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  // With no ids the answer is an empty list, without validation or a request.
  if (ids.length === 0) return []
  const body = requireValid(
    { ids },
    validateAnimeIdsRequest,
    'Некорректный список аниме для рекомендаций',
  )
  return requireAnimeList(
    await apiClient.ask('/anime/recommendations', body, quietCall({ signal })),
  )
}

export async function fetchRecommendationFeed(
  ids: readonly number[],
  page: number,
  pageSize: number = defaultPageSize,
  signal?: AbortSignal,
): Promise<AnimeResponse[]> {
  // As in `fetchRecommendations`, no ids means no request, whatever the page. For an infinite list
  // that is simply an empty page.
  if (ids.length === 0) return []
  const body = requireValid(
    { ids, page, per_page: pageSize },
    validateRecommendationFeedRequest,
    'Некорректный запрос ленты рекомендаций',
  )
  return requireAnimeList(
    await apiClient.ask('/anime/recommendations/feed', body, quietCall({ signal })),
  )
}

export async function fetchCatalogFilterOptions(
  signal?: AbortSignal,
): Promise<CatalogFilterOptionsResponse> {
  return requireValid(
    await apiClient.get('/anime/filter-options', quietCall({ signal })),
    validateCatalogFilterOptions,
    'Некорректные годы каталога',
  )
}
