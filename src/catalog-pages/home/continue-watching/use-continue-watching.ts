/*
 * Reads a viewer's history as entries and offers removal by title id. A removal finds the loaded
 * entry, sends its provider and revision, and then refreshes the history and the title's
 * positions.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useMemo } from 'react'
import {
  playbackHistoryQuery,
  removePlaybackHistoryEntry,
} from '@/player/progress/position/playback-positions-api'
import { watchStatsKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { toContinueWatchingEntry } from './continue-watching-entry'

/** What somebody has begun to watch. */
export function useContinueWatching(userId: string) {
  const queryClient = useQueryClient()
  const history = playbackHistoryQuery(userId)
  const { data, status, refetch } = useQuery(history)
  const entries = useMemo(() => data?.map(toContinueWatchingEntry) ?? [], [data])

  /** Settles when the history has been read again, for better or worse. */
  const remove = async (animeId: number, signal: AbortSignal) => {
    // False until the history has loaded and undefined for an id that isn't in it; both end in the
    // error below, before any request is sent.
    const entry = status === 'success' && entries.find(({ anilistId }) => anilistId === animeId)
    if (!entry) throw new Error('История просмотра недоступна')
    const { provider, revision } = entry.playback
    try {
      await removePlaybackHistoryEntry(animeId, { user_id: userId, provider, revision }, signal)
    } finally {
      // Done after a failure too, since a request that fails here may still have been carried out
      // on the server.
      const changed = [history.queryKey, watchStatsKeys.positions(userId, animeId)]
      await Promise.all(changed.map((queryKey) => refreshQueries(queryClient, { queryKey })))
    }
  }
  return { status, entries, remove, retry: () => void refetch() }
}
