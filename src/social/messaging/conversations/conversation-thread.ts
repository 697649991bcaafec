import { quietCall } from '@/shared/api/call-options'
import { ApiProtocolError, isRefusal } from '@/shared/api/errors'
import type {
  ConversationMessageResponse,
  ConversationPageResponse,
} from '@/shared/contracts/messaging.contract'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { fetchConversationPage } from './conversations-api'

/** A conversation from its newest message as far back as it has been read, the oldest first. */
export interface Thread extends ConversationPageResponse {
  /** Its older messages were read before the newest ones: what has been deleted since is still there. */
  isPartlyOld?: boolean
}

/** The messages just older than the cursor's, or the newest ones. */
async function fetchThreadPage(
  username: string,
  cursor: string | null,
  signal: AbortSignal,
): Promise<Thread> {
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

/** The page before the thread's oldest message. */
export async function fetchOlderPage(
  username: string,
  { items, next_cursor }: Thread,
  signal: AbortSignal,
): Promise<Thread> {
  const [oldest, next] = items
  try {
    // The message that the cursor names may have been deleted.
    return await fetchThreadPage(username, oldest?.id ?? next_cursor, signal)
  } catch (error) {
    if (!isRefusal(error) || !next) throw error
    // So may the oldest one, a moment ago: the server doesn't know it any more.
    return fetchThreadPage(username, next.id, signal)
  }
}

/** Reads back from the newest message, page by page, until it is enough. */
async function fetchThread(
  username: string,
  isEnough: (thread: Thread) => boolean,
  signal: AbortSignal,
): Promise<Thread> {
  let thread = await fetchThreadPage(username, null, signal)
  while (thread.next_cursor !== null && !isEnough(thread)) {
    thread = withOlderPage(thread, await fetchOlderPage(username, thread, signal))
  }
  return thread
}

/** Reads again what a thread holds. */
export async function fetchThreadAgain(
  username: string,
  { items: known }: Thread,
  signal: AbortSignal,
): Promise<Thread> {
  const timeOf = (message: ConversationMessageResponse | undefined) =>
    Date.parse(message?.created_at ?? '')
  const start = timeOf(known[0])
  const thread = await fetchThread(username, ({ items }) => timeOf(items[0]) <= start, signal)
  const items = thread.items.filter((message) => timeOf(message) >= start)
  const isCut = items.length < thread.items.length
  return { ...thread, items, next_cursor: isCut ? (items[0]?.id ?? null) : thread.next_cursor }
}

export function withOlderPage(thread: Thread, { items, next_cursor }: Thread): Thread {
  return { ...thread, items: [...items, ...thread.items], next_cursor }
}

const placeIn = (known: Thread | undefined, { items }: Thread) =>
  known?.items.findIndex(({ id }) => id === items[0]?.id) ?? -1

/** Reads what is new: the newest page, and others until they meet what is known or are as many. */
export function fetchNews(
  username: string,
  known: Thread | undefined,
  signal: AbortSignal,
): Promise<Thread> {
  const isEnough = (news: Thread) =>
    !known || placeIn(known, news) >= 0 || news.items.length >= known.items.length
  return fetchThread(username, isEnough, signal)
}

/** Puts what is known already before the news that meet it. */
export function joinKnown(news: Thread, known: Thread | undefined): Thread {
  const place = placeIn(known, news)
  if (!known || place <= 0 || news.next_cursor === null) return news
  const items = known.items.slice(0, place)
  return { ...withOlderPage(news, { ...known, items }), isPartlyOld: true }
}

/** The last thing that the partner wrote and the viewer hasn't read, whatever the viewer wrote since. */
export function findNewestUnread(
  items: readonly ConversationMessageResponse[],
  viewerId: string | undefined,
): string | null {
  const unread = items.findLast(({ sender_id, is_read }) => sender_id !== viewerId && !is_read)
  return unread?.id ?? null
}
