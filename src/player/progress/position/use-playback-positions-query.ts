import { skipToken, useQuery } from '@tanstack/react-query'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { useAuthSession } from '@/shared/session/use-auth-session'
import type { KnownPosition } from '../../episodes/resume-position'
import { waitForPositionSaves } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

/**
 * Reads where the viewer stopped with each provider, once when the player opens: from then on the players keep the list
 * up to date themselves. A guest's places are what the players have kept on this page. Returns the provider of the latest.
 */
export function usePlaybackPositionsQuery(animeId: number) {
  const userId = useAuthSession().user?.id
  return useQuery({
    queryKey: watchStatsKeys.positions(userId, animeId),
    queryFn: userId
      ? async (): Promise<KnownPosition[]> => {
          // A viewer who comes straight back would read what their last save is about to replace.
          await waitForPositionSaves(animeId)
          // Given the query's signal, it would begin anew when the player takes over from those who asked before.
          return fetchPlaybackPositions(animeId)
        }
      : skipToken,
    select: ([latest]) => latest?.provider,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: userId ? 0 : Number.POSITIVE_INFINITY,
    // Only what couldn't be read is asked for again.
    refetchOnReconnect: ({ state }) => state.data === undefined,
    // What those who asked before couldn't read isn't asked again when the player takes over.
    retryOnMount: false,
  })
}
