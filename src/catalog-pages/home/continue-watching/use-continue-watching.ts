import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useMemo } from 'react'
import {
  fetchPlaybackHistory,
  removePlaybackHistoryEntry,
} from '@/player/progress/position/playback-positions-api'
import { watchStatsKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { toContinueWatchingEntry } from './continue-watching-entry'

/** What somebody has begun to watch. It is read afresh on every visit. */
export function useContinueWatching(userId: string) {
  const queryClient = useQueryClient()
  const historyKey = watchStatsKeys.history(userId)
  const history = useQuery({
    queryKey: historyKey,
    queryFn: ({ signal }) => fetchPlaybackHistory(signal),
    staleTime: 0,
    gcTime: 0,
  })
  const { data, status, refetch } = history
  const entries = useMemo(() => data?.map(toContinueWatchingEntry) ?? [], [data])

  /** Settles when the history has been read again, for better or worse. */
  const remove = async (animeId: number, signal: AbortSignal) => {
    const entry = status === 'success' && entries.find(({ anilistId }) => anilistId === animeId)
    if (!entry) throw new Error('История просмотра недоступна')
    const { provider, revision } = entry.playback
    try {
      await removePlaybackHistoryEntry(animeId, { user_id: userId, provider, revision }, signal)
    } finally {
      const changed = [historyKey, watchStatsKeys.positions(userId, animeId)]
      await Promise.all(changed.map((queryKey) => refreshQueries(queryClient, { queryKey })))
    }
  }
  return { status, entries, remove, retry: () => void refetch() }
}
