import { quietCall } from '@/shared/api/call-options'
import { ApiProtocolError } from '@/shared/api/errors'
import type {
  ConversationMessageResponse,
  ConversationPageResponse,
} from '@/shared/contracts/messaging.contract'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { fetchConversationPage } from './conversations-api'

/** The messages just older than the cursor's, or the newest ones. */
export async function fetchThreadPage(
  username: string,
  cursor: string | null,
  signal: AbortSignal,
): Promise<ConversationPageResponse> {
  const request = { after_id: cursor, limit: messagingLimits.conversationMaxPageSize }
  const page = await fetchConversationPage(username, request, quietCall({ signal }))
  const { next_cursor, items } = page
  // A cursor that stays where it is would ask for the same page for ever.
  if (next_cursor !== null && (next_cursor !== items[0]?.id || next_cursor === cursor)) {
    const problem = 'Conversation cursor must advance to its oldest item'
    throw new ApiProtocolError(200, new TypeError(problem))
  }
  return page
}

/** Pages come with the newest first, their messages with the oldest first. */
export function joinThread(
  pages: readonly ConversationPageResponse[],
): ConversationMessageResponse[] {
  return pages.toReversed().flatMap(({ items }) => items)
}

/** The last thing that the partner wrote and the viewer hasn't read, whatever the viewer wrote since. */
export function findNewestUnread(
  items: readonly ConversationMessageResponse[],
  viewerId: string | undefined,
): string | null {
  const unread = items.findLast(({ sender_id, is_read }) => sender_id !== viewerId && !is_read)
  return unread?.id ?? null
}
