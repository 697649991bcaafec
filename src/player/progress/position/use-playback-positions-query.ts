import { skipToken, useQuery } from '@tanstack/react-query'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { useAuthSession } from '@/shared/session/use-auth-session'
import type { KnownPosition } from '../../episodes/resume-position'
import { waitForPositionSaves } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

/**
 * The provider of the viewer's latest position in a title. The positions are fetched once, when the player opens;
 * from then on the players update the cached list. Guests have only the cached list.
 */
export function usePlaybackPositionsQuery(animeId: number) {
  const userId = useAuthSession().user?.id
  return useQuery({
    queryKey: watchStatsKeys.positions(userId, animeId),
    queryFn: userId
      ? async (): Promise<KnownPosition[]> => {
          // After a quick back navigation, the last save may still be running.
          await waitForPositionSaves(animeId)
          // Without the query's signal, so that the request isn't aborted when the player replaces its prefetch.
          return fetchPlaybackPositions(animeId)
        }
      : skipToken,
    select: ([latest]) => latest?.provider,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: userId ? 0 : Number.POSITIVE_INFINITY,
    // Refetches only after a failure.
    refetchOnReconnect: ({ state }) => state.data === undefined,
    // A failed prefetch isn't repeated when the player mounts.
    retryOnMount: false,
  })
}
