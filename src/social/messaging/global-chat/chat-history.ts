import { quietCall } from '@/shared/api/call-options'
import type {
  GlobalChatListResponse,
  GlobalChatMessageResponse,
} from '@/shared/contracts/messaging.contract'
import { fetchGlobalChatMessages } from './global-chat-api'

/** The most that one call tells of older messages. */
const pageSize = 200
/** What is deleted between two calls moves the messages of the second one. */
const overlap = 10
/** Whoever has missed more than so many messages goes on with the newest ones. */
const mostMissed = 2000

/** The global chat as far back as somebody reads it, the oldest message first. */
export interface ChatHistory extends GlobalChatListResponse {
  /** Its older messages were read before the newest ones: what has been deleted since is still there. */
  isPartlyOld?: boolean
}

const timeOf = (message: GlobalChatMessageResponse | undefined) =>
  Date.parse(message?.created_at ?? '')

/** Reads back from the newest message to one that is known, and tells nothing older than all that is known. */
async function fetchBack(
  { items: known }: ChatHistory,
  last: GlobalChatMessageResponse | undefined,
  signal: AbortSignal,
): Promise<ChatHistory> {
  let { items } = await fetchGlobalChatMessages(undefined, quietCall({ signal }))
  const most = known.length + mostMissed
  while (timeOf(items[0]) > timeOf(last) && items.length < most) {
    const page = { offset: Math.max(0, items.length - overlap), limit: pageSize }
    const { items: older } = await fetchGlobalChatMessages(page, quietCall({ signal }))
    const added = older.filter((message) => items.every(({ id }) => id !== message.id))
    if (added.length === 0) break
    items = [...added, ...items]
  }
  const start = timeOf(known[0])
  return { items: items.filter((message) => !(timeOf(message) < start)) }
}

/** Reads what is new, as far back as it meets what is known. */
export function fetchNews(known: ChatHistory, signal: AbortSignal): Promise<ChatHistory> {
  return fetchBack(known, known.items.at(-1), signal)
}

/** Reads again all that is known. */
export function fetchAgain(known: ChatHistory, signal: AbortSignal): Promise<ChatHistory> {
  return fetchBack(known, known.items[0], signal)
}

/** Puts what is known already before the news that meet it. */
export function joinKnown(news: ChatHistory, known: ChatHistory): ChatHistory {
  const start = timeOf(news.items[0])
  const isOlder = (message: GlobalChatMessageResponse) =>
    timeOf(message) <= start && news.items.every(({ id }) => id !== message.id)
  const older = known.items.filter(isOlder)
  const isMet = older.length < known.items.length
  return isMet && older.length > 0 ? { items: [...older, ...news.items], isPartlyOld: true } : news
}
