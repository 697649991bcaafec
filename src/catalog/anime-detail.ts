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
    staleTime: ({ state }) => (untilRelease(state.data) > 0 ? 600_000 : 0),
    refetchInterval: ({ state }) => {
      const rest = untilRelease(state.data)
      return rest === Number.POSITIVE_INFINITY ? false : timerDelay(Math.max(rest, lateReleaseMs))
    },
    refetchOnWindowFocus: true,
  })
}

/** An episode can come out later than the server has said: until then it is asked this often. */
const lateReleaseMs = 60_000

/** How long the next episode that the record names is still to come. */
function untilRelease(anime: AnimeDetailResponse | undefined): number {
  const next = anime?.next_episode
  return next ? Date.parse(next.released_at) - Date.now() : Number.POSITIVE_INFINITY
}

export function useAnimeDetail(animeId: number | null) {
  return useQuery(animeDetailQuery(animeId))
}
