import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { onReconnectOrReturn } from '@/shared/api/http/on-reconnect'
import { messageKeys } from '@/shared/api/queries/query-keys'
import type { SessionScope } from '@/shared/session/session-scope'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import {
  fetchMessageHistory,
  fetchOlderPage,
  type MessageHistory,
  prependPage,
} from './message-history'

/**
 * The messages of one conversation. At the end of the chat only the newest page is kept. While the viewer reads older
 * messages, a refetch covers all loaded pages.
 */
export function useMessageHistory(username: string, scope: SessionScope, enabled: boolean) {
  const queryClient = useQueryClient()
  const queryKey = messageKeys.conversation(username, scope)
  const isAtEnd = useRef(true)
  const getOldest = () =>
    isAtEnd.current ? undefined : queryClient.getQueryData<MessageHistory>(queryKey)?.items[0]
  const query = useQuery({
    queryKey,
    queryFn: ({ signal }) => fetchMessageHistory(username, getOldest, signal),
    enabled,
  })
  const loaded = query.data

  const older = useScopedOperation(JSON.stringify(queryKey), { showsError: true })
  const hasFailed = older.error !== null
  const loadOlder = () =>
    void older.run(async (_signal, unmountSignal) => {
      if (!loaded) return
      const page = await fetchOlderPage(username, loaded, unmountSignal)
      const isUnchanged = (current: MessageHistory) => current.items[0]?.id === loaded.items[0]?.id
      queryClient.setQueryData<MessageHistory>(
        queryKey,
        (current) => current && (isUnchanged(current) ? prependPage(current, page) : current),
      )
    })
  const retryOlder = useEffectEvent(loadOlder)
  useEffect(() => (hasFailed ? onReconnectOrReturn(retryOlder) : undefined), [hasFailed])

  return {
    query,
    queryKey,
    /** Set by the message list: whether the viewer is at the newest message. */
    isAtEnd,
    history: {
      hasMore: loaded !== undefined && loaded.next_cursor !== null,
      isLoading: older.pending,
      hasFailed,
      loadMore: loadOlder,
    },
    /** Starts over with the newest page. */
    restart: () => void queryClient.resetQueries({ queryKey, exact: true }),
  }
}
