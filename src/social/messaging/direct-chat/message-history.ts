import { ApiProtocolError, isPermanentError } from '@/shared/api/errors/api-errors'
import { withoutToast } from '@/shared/api/http/request-options'
import type {
  ConversationMessageResponse,
  ConversationPageResponse,
} from '@/shared/contracts/messaging.contract'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { fetchConversationPage } from '../conversations-api'

/** The loaded part of a conversation, the oldest message first. */
export type MessageHistory = ConversationPageResponse

/** The messages before the cursor, or the newest ones. */
async function fetchHistoryPage(
  username: string,
  cursor: string | null,
  signal: AbortSignal,
): Promise<MessageHistory> {
  const request = { after_id: cursor, limit: messagingLimits.conversationMaxPageSize }
  const page = await fetchConversationPage(username, request, withoutToast({ signal }))
  const { next_cursor, items } = page
  // A cursor that doesn't advance would load the same page forever.
  if (next_cursor !== null && (next_cursor !== items[0]?.id || next_cursor === cursor)) {
    const message = 'Conversation cursor must advance to its oldest item'
    throw new ApiProtocolError(200, new TypeError(message))
  }
  return page
}

export async function fetchOlderPage(
  username: string,
  { items, next_cursor }: MessageHistory,
  signal: AbortSignal,
): Promise<MessageHistory> {
  const [oldest, next] = items
  try {
    // `next_cursor` may name a message that has been deleted since.
    return await fetchHistoryPage(username, oldest?.id ?? next_cursor, signal)
  } catch (error) {
    if (!isPermanentError(error) || !next) throw error
    // The oldest message may have been deleted too: the server no longer knows it.
    return fetchHistoryPage(username, next.id, signal)
  }
}

export function prependPage(
  history: MessageHistory,
  { items, next_cursor }: MessageHistory,
): MessageHistory {
  return { ...history, items: [...items, ...history.items], next_cursor }
}

/** NaN without a message, so that every comparison is false. */
const timestampOf = (message: ConversationMessageResponse | undefined) =>
  Date.parse(message?.created_at ?? '')

/**
 * Fetches the newest page and older ones back to the message that `getOldest` returns, if any. It is called for each
 * page, since the viewer may load older messages meanwhile.
 */
export async function fetchMessageHistory(
  username: string,
  getOldest: () => ConversationMessageResponse | undefined,
  signal: AbortSignal,
): Promise<MessageHistory> {
  let history = await fetchHistoryPage(username, null, signal)
  while (history.next_cursor !== null && timestampOf(history.items[0]) > timestampOf(getOldest())) {
    history = prependPage(history, await fetchOlderPage(username, history, signal))
  }
  const start = timestampOf(getOldest())
  const items = history.items.filter((message) => !(timestampOf(message) < start))
  const isTrimmed = items.length < history.items.length
  return isTrimmed ? { ...history, items, next_cursor: items[0]?.id ?? null } : history
}

/** The partner's last unread message. */
export function findNewestUnread(
  items: readonly ConversationMessageResponse[],
  viewerId: string | undefined,
): string | null {
  const unread = items.findLast(({ sender_id, is_read }) => sender_id !== viewerId && !is_read)
  return unread?.id ?? null
}
