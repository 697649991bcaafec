import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { messageKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import type { ConversationMessageResponse } from '@/shared/contracts/messaging.contract'
import type { SessionScope } from '@/shared/session/session-scope'
import { useOwnChanges } from '../chat/use-own-changes'
import {
  cursorBefore,
  fetchThread,
  fetchThreadPage,
  hasKeptPages,
  keptPage,
  type Thread,
  threadWithOwnChange,
} from './conversation-thread'

/** How long nothing has to come in until the older pages are read again, in milliseconds. */
const quietTime = 5000

/**
 * The messages of one conversation. What is new comes with the newest page alone: the older ones stand as they
 * are until the conversation has been quiet for a while.
 */
export function useThread(username: string, scope: SessionScope, enabled: boolean) {
  const queryClient = useQueryClient()
  const queryKey = messageKeys.conversation(username, scope)
  const { perform, readNewest } = useOwnChanges<Thread, ConversationMessageResponse>({
    queryKey,
    refreshedKey: messageKeys.conversations(scope),
    change: threadWithOwnChange,
  })
  const thread = useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam, signal }) => {
      const read = () => fetchThreadPage(username, pageParam, signal)
      if (pageParam === null) return readNewest(read)
      return keptPage(queryClient.getQueryData(queryKey), pageParam) ?? read()
    },
    initialPageParam: null as string | null,
    getNextPageParam: cursorBefore,
    enabled,
  })

  const { data } = thread
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key is made anew with each render
  useEffect(() => {
    if (!data || !hasKeptPages(data)) return
    const leaving = new AbortController()
    const renew = async () => {
      const renewed = await fetchThread(username, data.pages.length, leaving.signal)
      if (!leaving.signal.aborted) queryClient.setQueryData(queryKey, renewed)
    }
    // What can't be read now stays as it is until more comes in.
    const timer = setTimeout(() => renew().catch(() => {}), quietTime)
    return () => {
      clearTimeout(timer)
      leaving.abort()
    }
  }, [data, username, queryClient])

  /** Takes the place of a renewal under way, which would never end in a busy conversation. */
  async function loadMore(): Promise<void> {
    const { isRefetching } = thread
    await thread.fetchNextPage()
    if (isRefetching) await refreshQueries(queryClient, { queryKey })
  }

  return { thread, perform, loadMore }
}
