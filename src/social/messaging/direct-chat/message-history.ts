import { ApiProtocolError, isPermanentError } from '@/shared/api/errors/api-errors'
import { withoutToast } from '@/shared/api/http/request-options'
import type {
  ConversationMessageResponse,
  ConversationPageResponse,
} from '@/shared/contracts/messaging.contract'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { fetchConversationPage } from '../conversations-api'

/** A conversation from its newest message as far back as it has been read, the oldest first. */
export type MessageHistory = ConversationPageResponse

/** The messages just older than the cursor's, or the newest ones. */
async function fetchThreadPage(
  username: string,
  cursor: string | null,
  signal: AbortSignal,
): Promise<MessageHistory> {
  const request = { after_id: cursor, limit: messagingLimits.conversationMaxPageSize }
  const page = await fetchConversationPage(username, request, withoutToast({ signal }))
  const { next_cursor, items } = page
  // A cursor that stays where it is would ask for the same page for ever.
  if (next_cursor !== null && (next_cursor !== items[0]?.id || next_cursor === cursor)) {
    const problem = 'Conversation cursor must advance to its oldest item'
    throw new ApiProtocolError(200, new TypeError(problem))
  }
  return page
}

/** The page before the thread's oldest message. */
export async function fetchOlderPage(
  username: string,
  { items, next_cursor }: MessageHistory,
  signal: AbortSignal,
): Promise<MessageHistory> {
  const [oldest, next] = items
  try {
    // The message that the cursor names may have been deleted.
    return await fetchThreadPage(username, oldest?.id ?? next_cursor, signal)
  } catch (error) {
    if (!isPermanentError(error) || !next) throw error
    // So may the oldest one, a moment ago: the server doesn't know it any more.
    return fetchThreadPage(username, next.id, signal)
  }
}

export function prependPage(
  thread: MessageHistory,
  { items, next_cursor }: MessageHistory,
): MessageHistory {
  return { ...thread, items: [...items, ...thread.items], next_cursor }
}

/** Without a message it is no number, and nothing is older or newer than that. */
const timeOf = (message: ConversationMessageResponse | undefined) =>
  Date.parse(message?.created_at ?? '')

/**
 * Reads the newest page, and back from there to the message that `getOldest` names, if any. It is asked each time: the
 * viewer may leaf further back meanwhile.
 */
export async function fetchMessageHistory(
  username: string,
  getOldest: () => ConversationMessageResponse | undefined,
  signal: AbortSignal,
): Promise<MessageHistory> {
  let thread = await fetchThreadPage(username, null, signal)
  while (thread.next_cursor !== null && timeOf(thread.items[0]) > timeOf(getOldest())) {
    thread = prependPage(thread, await fetchOlderPage(username, thread, signal))
  }
  const start = timeOf(getOldest())
  const items = thread.items.filter((message) => !(timeOf(message) < start))
  const isCut = items.length < thread.items.length
  return isCut ? { ...thread, items, next_cursor: items[0]?.id ?? null } : thread
}

/** The last thing that the partner wrote and the viewer hasn't read, whatever the viewer wrote since. */
export function findNewestUnread(
  items: readonly ConversationMessageResponse[],
  viewerId: string | undefined,
): string | null {
  const unread = items.findLast(({ sender_id, is_read }) => sender_id !== viewerId && !is_read)
  return unread?.id ?? null
}
