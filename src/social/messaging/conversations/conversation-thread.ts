import type { InfiniteData } from '@tanstack/react-query'
import { quietCall } from '@/shared/api/call-options'
import { ApiProtocolError } from '@/shared/api/errors'
import type {
  ConversationMessageResponse,
  ConversationPageResponse,
} from '@/shared/contracts/messaging.contract'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { type OwnChange, withOwnChange } from '../chat/use-own-changes'
import { fetchConversationPage } from './conversations-api'

const { conversationMaxPageSize } = messagingLimits

interface ThreadPage extends ConversationPageResponse {
  /** Its messages were read earlier than those after them. What has been deleted since is still there. */
  isKept?: boolean
}

/** The newest page comes first; the messages of a page have the oldest first. */
export type Thread = InfiniteData<ThreadPage, string | null>

/** The messages just older than the cursor's, or the newest ones. */
export async function fetchThreadPage(
  username: string,
  cursor: string | null,
  signal: AbortSignal,
): Promise<ThreadPage> {
  const request = { after_id: cursor, limit: conversationMaxPageSize }
  const page = await fetchConversationPage(username, request, quietCall({ signal }))
  const { next_cursor, items } = page
  // A cursor that stays where it is would ask for the same page for ever.
  if (next_cursor !== null && (next_cursor !== items[0]?.id || next_cursor === cursor)) {
    const problem = 'Conversation cursor must advance to its oldest item'
    throw new ApiProtocolError(200, new TypeError(problem))
  }
  return page
}

/** What the page before this one is asked for by: its oldest message, also after others have been deleted. */
export function cursorBefore({ next_cursor, items }: ThreadPage): string | null {
  return next_cursor && (items[0]?.id ?? next_cursor)
}

/** The messages just older than the cursor's as the thread has them, if it has any. */
export function keptPage(
  thread: Thread | undefined,
  cursor: string | null,
): ThreadPage | undefined {
  const oldest = thread?.pages.at(-1)
  if (!thread || !oldest) return undefined
  const known = joinThread(thread.pages)
  const end = known.findIndex(({ id }) => id === cursor)
  if (end <= 0) return undefined
  const start = Math.max(0, end - conversationMaxPageSize)
  const items = known.slice(start, end)
  const next_cursor = start > 0 ? (items[0]?.id ?? null) : cursorBefore(oldest)
  return { partner: oldest.partner, items, next_cursor, isKept: true }
}

export function hasKeptPages({ pages }: Thread): boolean {
  return pages.some(({ isKept }) => isKept)
}

/** Reads the newest pages, as many as there are up to `count`. */
export async function fetchThread(
  username: string,
  count: number,
  signal: AbortSignal,
): Promise<Thread> {
  const thread: Thread = { pages: [], pageParams: [] }
  let cursor: string | null = null
  do {
    const page = await fetchThreadPage(username, cursor, signal)
    thread.pages.push(page)
    thread.pageParams.push(cursor)
    cursor = cursorBefore(page)
  } while (cursor !== null && thread.pages.length < count)
  return thread
}

/** What is said stands on the newest page. */
export function threadWithOwnChange(
  thread: Thread,
  change: OwnChange<ConversationMessageResponse>,
): Thread {
  const pages = thread.pages.map((page, index) =>
    index > 0 && 'said' in change ? page : withOwnChange(page, change),
  )
  return { ...thread, pages }
}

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
