import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { messageKeys } from '@/shared/api/query-keys'
import { whenBack } from '@/shared/api/when-back'
import type { ConversationMessageResponse } from '@/shared/contracts/messaging.contract'
import type { SessionScope } from '@/shared/session/session-scope'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { useOwnChanges } from '../chat/use-own-changes'
import {
  fetchNews,
  fetchOlderPage,
  fetchThreadAgain,
  joinKnown,
  type Thread,
  withOlderPage,
} from './conversation-thread'

/** Older messages are read again once no new one has come in for so long, in milliseconds. */
const quietTime = 10_000

/**
 * The messages of one conversation. New ones come with the newest page and join what is known, which is read
 * again once the conversation has been quiet for a while.
 */
export function useThread(username: string, scope: SessionScope, enabled: boolean) {
  const queryClient = useQueryClient()
  const queryKey = messageKeys.conversation(username, scope)
  const getKnown = () => queryClient.getQueryData<Thread>(queryKey)
  const { perform, say, readMessages } = useOwnChanges<ConversationMessageResponse, Thread>(
    queryKey,
    messageKeys.conversations(scope),
  )
  const query = useQuery({
    queryKey,
    queryFn: async ({ signal }) => {
      const news = await readMessages(() => fetchNews(username, getKnown(), signal))
      return joinKnown(news, getKnown())
    },
    enabled,
  })
  const thread = query.data

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key is made anew with each render
  useEffect(() => {
    if (!thread?.isPartlyOld) return
    const leaving = new AbortController()
    const renew = async () => {
      const renewed = await fetchThreadAgain(username, thread, leaving.signal)
      if (!leaving.signal.aborted) queryClient.setQueryData(queryKey, renewed)
    }
    // What can't be read now stays as it is until more comes in.
    const timer = setTimeout(() => renew().catch(() => {}), quietTime)
    return () => {
      clearTimeout(timer)
      leaving.abort()
    }
  }, [thread, username, queryClient])

  const older = useScopedOperation(JSON.stringify(queryKey), { showsError: true })
  const hasFailed = older.error !== null
  const loadOlder = () =>
    void older.run(async (_signal, visit) => {
      if (!thread) return
      const page = await fetchOlderPage(username, thread, visit)
      const isNext = (known: Thread) => known.items[0]?.id === thread.items[0]?.id
      queryClient.setQueryData<Thread>(
        queryKey,
        (known) => known && (isNext(known) ? withOlderPage(known, page) : known),
      )
    })
  const goOn = useEffectEvent(loadOlder)
  useEffect(() => (hasFailed ? whenBack(goOn) : undefined), [hasFailed])

  return {
    query,
    perform,
    say,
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
