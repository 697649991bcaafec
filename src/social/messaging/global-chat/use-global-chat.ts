import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { changeAndRefresh } from '@/catalog/change-and-refresh'
import { quietCall } from '@/shared/api/call-options'
import { messageKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMessageDelete } from '../chat/use-message-delete'
import { toListCollection } from '../list-collection'
import {
  deleteGlobalChatMessage,
  fetchGlobalChatMessages,
  sendGlobalChatMessage,
} from './global-chat-api'

/** The chat of the whole site, and what the viewer can do in it. */
export function useGlobalChat() {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const queryKey = messageKeys.globalChat(sessionScopeKey(session))
  const chat = useQuery({
    queryKey,
    queryFn: ({ signal }) => fetchGlobalChatMessages(undefined, quietCall({ signal })),
    enabled: session.status === 'authenticated',
  })
  const sending = useMutation({
    mutationFn: ({ body, signal }: { body: string; signal: AbortSignal }) =>
      changeAndRefresh(
        session,
        () => sendGlobalChatMessage(body, quietCall({ signal })),
        () => refreshQueries(queryClient, { queryKey }),
      ),
  })
  return {
    collection: toListCollection(chat),
    send: (body: string, signal: AbortSignal) => sending.mutateAsync({ body, signal }),
    isSending: sending.isPending,
    ...useMessageDelete(['global'], deleteGlobalChatMessage, messageKeys.globalChat),
  }
}

export type GlobalChat = ReturnType<typeof useGlobalChat>
