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

// A file of its own, because these contracts are large and list pages don't need them.

export async function fetchAnimeDetail(
  animeId: number,
  signal?: AbortSignal,
): Promise<AnimeDetailResponse> {
  const path = `/anime/${requireAnimeId(animeId)}`
  const anime = requireAnimeDetail(await apiClient.get(path, withoutToast({ signal })))
  if (anime.id !== animeId) throw new TypeError('Сервер вернул другой тайтл')
  return anime
}

/** Everything that a title's page shows. Idle without an id. */
export function animeDetailQuery(animeId: number | null) {
  return queryOptions({
    queryKey: animeKeys.detail(animeId),
    queryFn: animeId === null ? skipToken : ({ signal }) => fetchAnimeDetail(animeId, signal),
    // The record becomes stale when its next episode is released.
    staleTime: ({ state }) => {
      const untilRelease = releaseTime(state.data) - state.dataUpdatedAt
      return untilRelease > 0 ? Math.min(untilRelease, staleAfterMs) : staleAfterMs
    },
    refetchInterval: ({ state }) => {
      const release = releaseTime(state.data)
      if (release === Number.POSITIVE_INFINITY) return false
      if (state.dataUpdatedAt >= release) return staleAfterMs
      return clampTimerDelay(Math.max(release - Date.now(), minRefetchMs))
    },
    refetchOnWindowFocus: true,
  })
}

/** How long a record is fresh, and how often it is refetched while a release is late. */
const staleAfterMs = 600_000
/** The shortest delay of a refetch, for a device that was asleep at the time of the release. */
const minRefetchMs = 60_000

function releaseTime(anime: AnimeDetailResponse | undefined): number {
  const next = anime?.next_episode
  return next ? Date.parse(next.released_at) : Number.POSITIVE_INFINITY
}

export function useAnimeDetail(animeId: number | null) {
  return useQuery(animeDetailQuery(animeId))
}

/** A random title, or null if the genre has none. */
export async function fetchRandomAnime(
  genre: string | null,
  signal?: AbortSignal,
): Promise<AnimeResponse | null> {
  requireValid({ genre }, validateRandomAnimeQuery, 'Неизвестный жанр аниме')
  const query = new URLSearchParams(genre === null ? {} : { genre })
  const response = requireValid(
    await apiClient.get(`/anime/random?${query}`, withoutCache({ signal })),
    validateRandomAnime,
    'Некорректный ответ случайного выбора аниме',
  )
  return response.anime
}

/** The same title for as long as `draw` stays the same. Fetched only if `isNew`, otherwise read from the cache. */
export function useRandomAnime(genre: string | null, draw: number | null, isNew: boolean) {
  return useQuery({
    queryKey: [...animeKeys.random(genre), draw],
    queryFn: isNew ? ({ signal }) => fetchRandomAnime(genre, signal) : skipToken,
    staleTime: 'static',
  })
}
