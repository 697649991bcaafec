import { skipToken, useQuery } from '@tanstack/react-query'
import { watchStatsKeys } from '@/shared/api/query-keys'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { isSavingPosition, positionsSaved } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

/**
 * Where the viewer stopped with each provider, the latest first. Read once when the player opens: from then
 * on the player itself keeps it up to date. A guest's places are what their players have kept on this page.
 */
export function usePlaybackPositionsQuery(animeId: number) {
  const userId = useAuthSession().user?.id
  return useQuery({
    queryKey: watchStatsKeys.positions(userId, animeId),
    queryFn: userId
      ? async () => {
          // A viewer who comes straight back would read what their last save is about to replace.
          await positionsSaved(animeId)
          // Given the query's signal, it would begin anew when the player takes over from those who asked before.
          return fetchPlaybackPositions(animeId)
        }
      : skipToken,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: userId ? 0 : Number.POSITIVE_INFINITY,
    // The player of a watch room has just given way to this one, and what it had read with it.
    refetchOnMount: () => isSavingPosition(animeId) && 'always',
    // Only what couldn't be read is asked for again: the player itself keeps the rest up to date.
    refetchOnReconnect: ({ state }) => state.data === undefined,
    // What those who asked before couldn't read isn't asked again when the player takes over.
    retryOnMount: false,
  })
}
