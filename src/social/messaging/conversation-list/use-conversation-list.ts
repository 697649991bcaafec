/*
 * Gives the viewer's conversations to the lists that show them, with the open one counted as read.
 * That is only a view of the query's result: nothing is sent to the server from here.
 */
import { useQuery } from '@tanstack/react-query'
import type { ConversationSummaryResponse } from '@/shared/contracts/messaging.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePageVisible } from '@/shared/ui/hooks/use-page-visible'
import { conversationsQuery } from '../conversations-api'
import { type ListCollection, toListCollection } from '../list-collection'

/** The open conversation has no unread messages while the page is visible. */
export function useConversationList(
  openUsername?: string,
): ListCollection<ConversationSummaryResponse> {
  const list = toListCollection(useQuery(conversationsQuery(useAuthSession())))
  const isVisible = usePageVisible()
  if (list.status !== 'ready' || !isVisible || openUsername === undefined) return list
  // Copies the open conversation instead of changing it, so the count that was loaded is back once
  // the page is hidden.
  const items = list.items.map((conversation) =>
    conversation.partner.username === openUsername
      ? { ...conversation, unread_count: 0 }
      : conversation,
  )
  return { ...list, items }
}
