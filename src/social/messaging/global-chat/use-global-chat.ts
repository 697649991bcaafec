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

/** The server returns only the newest messages. Keeps the older ones that are already loaded. */
function keepOlder(
  { items: newest }: GlobalChatListResponse,
  { items: loaded }: GlobalChatListResponse,
): GlobalChatListResponse {
  const start = Date.parse(newest[0]?.created_at ?? '')
  const ids = new Set(newest.map(({ id }) => id))
  const older = loaded.filter(
    ({ id, created_at }) => Date.parse(created_at) <= start && !ids.has(id),
  )
  return { items: [...older, ...newest] }
}

/** The global chat with its messages and commands. While the viewer reads older messages, refetches keep them. */
export function useGlobalChat() {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const queryKey = messageKeys.globalChat(sessionScopeKey(session))
  const isAtEnd = useRef(true)
  const chat = useQuery({
    queryKey,
    queryFn: async ({ signal }) => {
      const newest = await fetchGlobalChatMessages(undefined, withoutToast({ signal }))
      const loaded = queryClient.getQueryData<GlobalChatListResponse>(queryKey)
      return loaded && !isAtEnd.current ? keepOlder(newest, loaded) : newest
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
    /** Set by the message list: whether the viewer is at the newest message. */
    isAtEnd,
    sending,
    ...useMessageDelete(['global'], deleteGlobalChatMessage, messageKeys.globalChat),
  }
}

export type GlobalChat = ReturnType<typeof useGlobalChat>
