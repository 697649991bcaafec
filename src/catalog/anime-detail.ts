import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/query-keys'
import { timerDelay } from '@/shared/api/timer-delay'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { fetchAnimeDetail } from './title-api'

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
      return timerDelay(Math.max(release - Date.now(), soonestMs))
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
