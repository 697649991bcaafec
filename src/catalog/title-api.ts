/*
 * Fetches a single title's details, a random title, and the relations and recommendations for a
 * set of titles. Each function checks its input before the request and the reply after it, so
 * callers get either checked data or a rejected promise.
 */
import { freshCall, quietCall } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import {
  validateAnimeIdsRequest,
  validateRandomAnimeQuery,
} from '@/shared/contracts/catalog.contract'
import {
  type AnimeExploreResponse,
  validateRandomAnime,
} from '@/shared/contracts/discovery.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { requireAnimeId } from './anime-id'
import { requireAnimeDetail, requireAnimeExplore } from './title-replies'

// Apart from the lists: their checks are long, and pages with nothing but lists do without them.

export async function fetchAnimeDetail(
  animeId: number,
  signal?: AbortSignal,
): Promise<AnimeDetailResponse> {
  const path = `/anime/${requireAnimeId(animeId)}`
  const anime = requireAnimeDetail(await apiClient.get(path, quietCall({ signal })))
  // A well-formed reply can still describe another title. Without this check it would be returned
  // as the one with the requested id.
  if (anime.id !== animeId) throw new TypeError('Сервер вернул другой тайтл')
  return anime
}

/** One title drawn by chance, or null when the genre has none to offer. */
export async function fetchRandomAnime(
  genre: string | null,
  signal?: AbortSignal,
): Promise<AnimeResponse | null> {
  requireValid({ genre }, validateRandomAnimeQuery, 'Неизвестный жанр аниме')
  // Without a genre the parameter has to be left out: URLSearchParams would turn null into the
  // text "null" and send it as a genre.
  const query = new URLSearchParams(genre === null ? {} : { genre })
  const reply = requireValid(
    await apiClient.get(`/anime/random?${query}`, freshCall({ signal })),
    validateRandomAnime,
    'Некорректный ответ случайного выбора аниме',
  )
  return reply.anime
}

export async function fetchAnimeExplore(
  ids: readonly number[],
  signal?: AbortSignal,
): Promise<AnimeExploreResponse> {
  // Nothing can be related to an empty list, so it is answered without validation or a request.
  if (ids.length === 0) return { relations: [], recommendations: [] }
  const body = requireValid(
    { ids },
    validateAnimeIdsRequest,
    'Некорректный список аниме для поиска связей',
  )
  // Sends the validated body rather than the raw list.
  return requireAnimeExplore(await apiClient.ask('/anime/explore', body, quietCall({ signal })))
}
