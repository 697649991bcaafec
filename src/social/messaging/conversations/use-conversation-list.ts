/*
 * Supplies the signed-in viewer's conversations to components. The query options hold the key, the
 * fetch and the sign-in condition; the hook runs that query and hands its state on as a list
 * collection. While the page is visible, the open conversation's unread count reads zero, but this
 * changes the returned copy and not the query cache.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietCall } from '@/shared/api/call-options'
import { messageKeys } from '@/shared/api/query-keys'
import type { ConversationSummaryResponse } from '@/shared/contracts/messaging.contract'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePageVisible } from '@/shared/ui/hooks/use-page-visible'
import { type ListCollection, toListCollection } from '../list-collection'
import { fetchConversations } from './conversations-api'

/** The viewer's conversations, as the server orders them. The viewer's event channel keeps them new. */
export function conversationsQuery(session: AuthSessionState) {
  return queryOptions({
    queryKey: messageKeys.conversations(sessionScopeKey(session)),
    queryFn: ({ signal }) => fetchConversations(quietCall({ signal })),
    enabled: session.status === 'authenticated',
  })
}

/** Nothing counts as new in the conversation that the viewer has before them. */
export function useConversationList(
  openUsername?: string,
): ListCollection<ConversationSummaryResponse> {
  const list = toListCollection(useQuery(conversationsQuery(useAuthSession())))
  const isVisible = usePageVisible()
  // A hidden page keeps the real count, because the viewer isn't looking at the open conversation
  // then.
  if (list.status !== 'ready' || !isVisible || openUsername === undefined) return list
  const items = list.items.map((conversation) =>
    conversation.partner.username === openUsername
      ? { ...conversation, unread_count: 0 }
      : conversation,
  )
  return { ...list, items }
}
