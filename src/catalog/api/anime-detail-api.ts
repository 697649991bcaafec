import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { validateRandomAnimeQuery } from '@/shared/contracts/catalog.contract'
import { validateRandomAnime } from '@/shared/contracts/discovery.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { requireAnimeDetail } from './anime-detail-responses'
import { requireAnimeId } from './anime-id'

// Apart from the lists: their checks are long, and pages with nothing but lists do without them.

export async function fetchAnimeDetail(
  animeId: number,
  signal?: AbortSignal,
): Promise<AnimeDetailResponse> {
  const path = `/anime/${requireAnimeId(animeId)}`
  const anime = requireAnimeDetail(await apiClient.get(path, withoutToast({ signal })))
  if (anime.id !== animeId) throw new TypeError('Сервер вернул другой тайтл')
  return anime
}

/** All that a title's own page shows. Nothing is asked without an id. */
export function animeDetailQuery(animeId: number | null) {
  return queryOptions({
    queryKey: animeKeys.detail(animeId),
    queryFn: animeId === null ? skipToken : ({ signal }) => fetchAnimeDetail(animeId, signal),
    // What said that an episode will come out is old once it has.
    staleTime: ({ state }) => {
      const known = releaseTime(state.data) - state.dataUpdatedAt
      return known > 0 ? Math.min(known, freshMs) : freshMs
    },
    refetchInterval: ({ state }) => {
      const release = releaseTime(state.data)
      if (release === Number.POSITIVE_INFINITY) return false
      if (state.dataUpdatedAt >= release) return freshMs
      return clampTimerDelay(Math.max(release - Date.now(), soonestMs))
    },
    refetchOnWindowFocus: true,
  })
}

/** So long a record is fresh. An episode can come out later than the server has said: until then it is asked this often. */
const freshMs = 600_000
/** The first question after a release comes within so long, also when the device has slept through it. */
const soonestMs = 60_000

/** When the next episode that the record names comes out. */
function releaseTime(anime: AnimeDetailResponse | undefined): number {
  const next = anime?.next_episode
  return next ? Date.parse(next.released_at) : Number.POSITIVE_INFINITY
}

export function useAnimeDetail(animeId: number | null) {
  return useQuery(animeDetailQuery(animeId))
}

/** One title drawn by chance, or null when the genre has none to offer. */
export async function fetchRandomAnime(
  genre: string | null,
  signal?: AbortSignal,
): Promise<AnimeResponse | null> {
  requireValid({ genre }, validateRandomAnimeQuery, 'Неизвестный жанр аниме')
  const query = new URLSearchParams(genre === null ? {} : { genre })
  const reply = requireValid(
    await apiClient.get(`/anime/random?${query}`, withoutCache({ signal })),
    validateRandomAnime,
    'Некорректный ответ случайного выбора аниме',
  )
  return reply.anime
}

/** A title drawn by chance, the same for as long as `draw` is. One that isn't known any more is drawn only if `isNew`. */
export function useRandomAnime(genre: string | null, draw: number | null, isNew: boolean) {
  return useQuery({
    queryKey: [...animeKeys.random(genre), draw],
    queryFn: isNew ? ({ signal }) => fetchRandomAnime(genre, signal) : skipToken,
    staleTime: 'static',
  })
}
