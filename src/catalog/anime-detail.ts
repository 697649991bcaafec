import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { animeKeys } from '@/shared/api/query-keys'
import { fetchAnimeDetail } from './title-api'

/** All that a title's own page shows. Nothing is asked without an id. */
export function animeDetailQuery(animeId: number | null) {
  return queryOptions({
    queryKey: animeKeys.detail(animeId),
    queryFn: animeId === null ? skipToken : ({ signal }) => fetchAnimeDetail(animeId, signal),
    // What said that an episode will come out is old once it has.
    staleTime: ({ state }) =>
      Date.parse(state.data?.next_episode?.released_at ?? '') <= Date.now() ? 0 : 600_000,
    refetchOnWindowFocus: true,
  })
}

export function useAnimeDetail(animeId: number | null) {
  return useQuery(animeDetailQuery(animeId))
}
