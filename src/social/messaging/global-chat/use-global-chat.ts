import { useQuery } from '@tanstack/react-query'
import { quietCall } from '@/shared/api/call-options'
import { messageKeys } from '@/shared/api/query-keys'
import type {
  GlobalChatListResponse,
  GlobalChatMessageResponse,
} from '@/shared/contracts/messaging.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMessageDelete } from '../chat/use-message-delete'
import { useOwnChanges } from '../chat/use-own-changes'
import { toListCollection } from '../list-collection'
import {
  deleteGlobalChatMessage,
  fetchGlobalChatMessages,
  sendGlobalChatMessage,
} from './global-chat-api'

/** How many messages stay above the newest ones that the server tells. */
const keptMessages = 300

function withKnown(news: GlobalChatListResponse, known?: GlobalChatListResponse) {
  const place = known?.items.findIndex(({ id }) => id === news.items[0]?.id) ?? -1
  if (!known || place <= 0) return news
  return { items: [...known.items.slice(Math.max(0, place - keptMessages), place), ...news.items] }
}

/** The chat of the whole site, and what the viewer can do in it. */
export function useGlobalChat() {
  const session = useAuthSession()
  const queryKey = messageKeys.globalChat(sessionScopeKey(session))
  const { perform, say, readMessages } = useOwnChanges<
    GlobalChatMessageResponse,
    GlobalChatListResponse
  >(queryKey)
  const chat = useQuery({
    queryKey,
    queryFn: async ({ signal, client }) => {
      const news = await readMessages(() =>
        fetchGlobalChatMessages(undefined, quietCall({ signal })),
      )
      return withKnown(news, client.getQueryData<GlobalChatListResponse>(queryKey))
    },
    enabled: session.status === 'authenticated',
  })
  return {
    collection: toListCollection(chat),
    send: (body: string, signal: AbortSignal) =>
      say(body, () => sendGlobalChatMessage(body, quietCall({ signal }))),
    ...useMessageDelete(['global'], deleteGlobalChatMessage, perform),
  }
}

export type GlobalChat = ReturnType<typeof useGlobalChat>
