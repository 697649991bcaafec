import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { quietCall } from '@/shared/api/call-options'
import { messageKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import type { GlobalChatMessageResponse } from '@/shared/contracts/messaging.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMessageDelete } from '../chat/use-message-delete'
import { useOwnChanges } from '../chat/use-own-changes'
import { toListCollection } from '../list-collection'
import { type ChatHistory, fetchAgain, fetchNews, joinKnown } from './chat-history'
import { deleteGlobalChatMessage, sendGlobalChatMessage } from './global-chat-api'

/** Older messages are read again after so long, in milliseconds: some may have been deleted. */
const lookPause = 10_000

/** While its end is out of sight, a busy chat is read and drawn at most every so often, in milliseconds. */
const restPause = 2000

const nothing: ChatHistory = { items: [] }

/**
 * The chat of the whole site, and what the viewer can do in it. While they read further up, what they read stays,
 * however much is written meanwhile; at its end, the chat is what the server tells by itself.
 */
export function useGlobalChat() {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const queryKey = messageKeys.globalChat(sessionScopeKey(session))
  const { perform, say, readMessages } = useOwnChanges<GlobalChatMessageResponse, ChatHistory>(
    queryKey,
  )
  const isAtEnd = useRef(true)
  const isDue = useRef(false)
  const chat = useQuery({
    queryKey,
    queryFn: async ({ signal }) => {
      const getKnown = () =>
        (isAtEnd.current ? undefined : queryClient.getQueryData<ChatHistory>(queryKey)) ?? nothing
      if (!isAtEnd.current) await new Promise((rest) => setTimeout(rest, restPause))
      const isWhole = isDue.current
      const read = isWhole ? fetchAgain : fetchNews
      const news = await readMessages(() => read(getKnown(), signal))
      if (isWhole) isDue.current = false
      return isWhole ? news : joinKnown(news, getKnown())
    },
    enabled: session.status === 'authenticated',
  })

  const isPartlyOld = chat.data?.isPartlyOld ?? false
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key is made anew with each render
  useEffect(() => {
    if (!isPartlyOld) return
    const timer = setInterval(() => {
      isDue.current = true
      void refreshQueries(queryClient, { queryKey })
    }, lookPause)
    return () => clearInterval(timer)
  }, [isPartlyOld, queryClient])

  return {
    collection: toListCollection(chat),
    /** Whether the viewer is at its newest message, as the list knows. */
    isAtEnd,
    send: (body: string, signal: AbortSignal) =>
      say(body, () => sendGlobalChatMessage(body, quietCall({ signal }))),
    ...useMessageDelete(['global'], deleteGlobalChatMessage, perform),
  }
}

export type GlobalChat = ReturnType<typeof useGlobalChat>
