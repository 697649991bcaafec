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
 * The messages of one conversation. At its end it is the newest page. While the viewer reads further up, all that they
 * have come by is read again with each change.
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
  const thread = query.data

  const older = useScopedOperation(JSON.stringify(queryKey), { showsError: true })
  const hasFailed = older.error !== null
  const loadOlder = () =>
    void older.run(async (_signal, visit) => {
      if (!thread) return
      const page = await fetchOlderPage(username, thread, visit)
      const isNext = (known: MessageHistory) => known.items[0]?.id === thread.items[0]?.id
      queryClient.setQueryData<MessageHistory>(
        queryKey,
        (known) => known && (isNext(known) ? prependPage(known, page) : known),
      )
    })
  const goOn = useEffectEvent(loadOlder)
  useEffect(() => (hasFailed ? onReconnectOrReturn(goOn) : undefined), [hasFailed])

  return {
    query,
    queryKey,
    /** Whether the viewer is at its newest message, as the list knows. */
    isAtEnd,
    history: {
      hasMore: thread !== undefined && thread.next_cursor !== null,
      isLoading: older.pending,
      /** The last older page couldn't be read. */
      hasFailed,
      loadMore: loadOlder,
    },
    /** Begins again with the newest page. */
    restart: () => void queryClient.resetQueries({ queryKey, exact: true }),
  }
}
