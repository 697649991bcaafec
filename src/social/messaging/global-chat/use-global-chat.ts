import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'
import { withoutToast } from '@/shared/api/http/request-options'
import { messageKeys } from '@/shared/api/queries/query-keys'
import type { GlobalChatListResponse } from '@/shared/contracts/messaging.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMessageDelete } from '../chat/bubble/use-message-delete'
import { useSendMessage } from '../chat/outbox/use-send-message'
import { toListCollection } from '../list-collection'
import {
  deleteGlobalChatMessage,
  fetchGlobalChatMessages,
  sendGlobalChatMessage,
} from './global-chat-api'

/** The server tells the newest messages alone. What was known before them stays. */
function withKnown(
  { items: news }: GlobalChatListResponse,
  { items: known }: GlobalChatListResponse,
): GlobalChatListResponse {
  const start = Date.parse(news[0]?.created_at ?? '')
  const ids = new Set(news.map(({ id }) => id))
  const older = known.filter(
    ({ id, created_at }) => Date.parse(created_at) <= start && !ids.has(id),
  )
  return { items: [...older, ...news] }
}

/**
 * The chat of the whole site, and what the viewer can do in it. At its end it is what the server tells. While they read
 * further up, what they read stays, however much is written meanwhile.
 */
export function useGlobalChat() {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const queryKey = messageKeys.globalChat(sessionScopeKey(session))
  const isAtEnd = useRef(true)
  const chat = useQuery({
    queryKey,
    queryFn: async ({ signal }) => {
      const news = await fetchGlobalChatMessages(undefined, withoutToast({ signal }))
      const known = queryClient.getQueryData<GlobalChatListResponse>(queryKey)
      return known && !isAtEnd.current ? withKnown(news, known) : news
    },
    enabled: session.status === 'authenticated',
  })
  const sending = useSendMessage({
    chat: ['global'],
    queryKey,
    post: (body, signal) => sendGlobalChatMessage(body, withoutToast({ signal })),
  })

  return {
    collection: toListCollection(chat),
    /** Whether the viewer is at its newest message, as the list knows. */
    isAtEnd,
    sending,
    ...useMessageDelete(['global'], deleteGlobalChatMessage, messageKeys.globalChat),
  }
}

export type GlobalChat = ReturnType<typeof useGlobalChat>
