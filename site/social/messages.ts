/*
 * Stores the direct messages and the global chat of a world, and turns them into responses with
 * the details of their senders. Both arrays are in chronological order, which paging, the order of
 * conversations and the search for the newest message depend on. Sending adds to the end, while
 * deleting replaces the array. Messages hold only user ids; profiles are looked up on each read.
 * Notifications and realtime events are left to the callers.
 */
import type { ReportedMessageType } from '@/shared/contracts/admin-reports.contract'
import type {
  ConversationPageRequest,
  ConversationPageResponse,
  ConversationPartnerResponse,
  ConversationSummaryResponse,
  DirectMessageResponse,
  GlobalChatMessageResponse,
  GlobalChatPageRequest,
} from '@/shared/contracts/messaging.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { type Account, accounts } from '../people/accounts'
import { socialGraph } from '../people/social-graph'
import { type DirectMessage, seedConversations } from '../seed/conversations'
import { type GlobalMessage, seedGlobalChat } from '../seed/global-chat'
import { stateSlice, type World } from '../state-and-clock'

const defaultPageSize = 50
const globalPageSize = 100
/** The same text within this time is refused as a duplicate, in milliseconds. */
const repeatWindow = 30_000

/** Direct messages and the global chat, oldest first. Users are referred to by id. */
class Messages {
  private direct: DirectMessage[]
  private global: GlobalMessage[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    // Takes at most 90 titles, hidden ones included. Those without a name are dropped afterwards,
    // so there can be fewer names.
    const titles = catalog(world).withHidden().slice(0, 90)
    const names = titles.flatMap(({ summary }) => summary.title ?? [])
    this.direct = seedConversations(world.now(), names)
    this.global = seedGlobalChat(world.now())
  }

  /** The conversation with the newest message comes first. */
  conversationsOf(viewer: string): ConversationSummaryResponse[] {
    const last = new Map<string, DirectMessage>()
    for (const message of this.direct) {
      const { from, to } = message
      if (from !== viewer && to !== viewer) continue
      const partner = from === viewer ? to : from
      // A map keeps a key in its first position when it is set again, so the partner is removed
      // first to move to the end. Messages with A, B and A leave the order B, A, which is reversed
      // below to A, B.
      last.delete(partner)
      last.set(partner, message)
    }
    return [...last].reverse().map(([partner, message]) => ({
      partner: this.partner(partner),
      last_message: this.withSender(message),
      unread_count: this.unread(viewer, partner).length,
    }))
  }

  page(
    viewer: string,
    partner: string,
    request: ConversationPageRequest,
  ): ConversationPageResponse {
    const all = this.between(viewer, partner)
    // A block doesn't hide what was already written; it only closes conversations without
    // messages.
    if (all.length === 0 && socialGraph(this.world).isBlockedEitherWay(viewer, partner)) {
      throw new ApiError(403, 'DIRECT_MESSAGE_CONVERSATION_BLOCKED')
    }
    const { after_id, limit = defaultPageSize } = request
    // The index just after the page, so the message of the cursor isn't repeated. With 120
    // messages and a limit of 50, the first page holds indexes 70 to 119, the next 20 to 69 and
    // the last 0 to 19. An unknown id gives -1 and is refused below.
    const end = after_id ? all.findIndex(({ id }) => id === after_id) : all.length
    if (end < 0) throw new ApiError(404, 'MESSAGE_NOT_FOUND')
    const start = Math.max(0, end - limit)
    const items = all
      .slice(start, end)
      .map(({ from, to: _, ...message }) => ({ ...message, sender_id: from }))
    // The oldest message of this page is the cursor for the one before it. Null means that the
    // page reaches the start of the conversation.
    const next_cursor = start > 0 ? (items[0]?.id ?? null) : null
    return { partner: this.partner(partner), items, next_cursor }
  }

  send(from: string, to: string, body: string): DirectMessageResponse {
    const message = { ...this.metadata(), from, to, body, is_read: false }
    this.direct.push(message)
    return this.withSender(message)
  }

  /** Returns whether any message was unread. */
  markRead(viewer: string, partner: string): boolean {
    const unread = this.unread(viewer, partner)
    // The filter returns the stored objects themselves, so this changes the conversation for both
    // users.
    for (const message of unread) message.is_read = true
    return unread.length > 0
  }

  /** Deletes a message of the viewer, and returns the other user's id. */
  delete(viewer: string, id: string): string {
    // The message is the viewer's own, so its recipient is the other user.
    const message = requireOwnMessage(this.direct, viewer, id)
    this.direct = this.direct.filter((other) => other !== message)
    return message.to
  }

  /** A page counted from the newest message, in chronological order. */
  globalPage({ limit = globalPageSize, offset = 0 }: GlobalChatPageRequest) {
    // With 250 messages, an offset of 100 and a limit of 100, the page holds indexes 50 to 149. An
    // offset beyond the oldest message gives an empty page.
    const end = Math.max(0, this.global.length - offset)
    const items = this.global.slice(Math.max(0, end - limit), end)
    return { items: items.map((message) => this.withGlobalSender(message)) }
  }

  sendGlobal(from: string, body: string): GlobalChatMessageResponse {
    const now = this.world.now()
    // Compares the exact text of the same user; others may write the same. A message exactly 30
    // seconds old no longer counts.
    const isRepeated = this.global.some(
      (message) =>
        message.from === from &&
        message.body === body &&
        Date.parse(message.created_at) > now - repeatWindow,
    )
    // Thrown before the message is stored, so refused attempts don't extend the wait.
    if (isRepeated) throw new ApiError(429, 'RATE_LIMITED_DUPLICATE')
    const message = { ...this.metadata(), from, body }
    this.global.push(message)
    return this.withGlobalSender(message)
  }

  deleteGlobal(viewer: string, id: string): void {
    const message = requireOwnMessage(this.global, viewer, id)
    this.global = this.global.filter((other) => other !== message)
  }

  /** All messages, for administrators. */
  all(type: ReportedMessageType): readonly GlobalMessage[] {
    // The type is also the name of the field, so the two have to stay the same. This is the stored
    // array, not a copy.
    return this[type]
  }

  /** Deletes another user's message, and returns the ids of the conversation's users. */
  moderate(administrator: string, type: ReportedMessageType, id: string): string[] {
    const message = requireMessage<DirectMessage | GlobalMessage>(this.all(type), id)
    // Administrators can't use this for their own messages.
    if (message.from === administrator) throw new ApiError(403, 'ADMIN_SELF_MESSAGE_DELETE')
    // The message is in only one of the arrays; filtering the other removes nothing.
    this.direct = this.direct.filter((other) => other !== message)
    this.global = this.global.filter((other) => other !== message)
    // Only direct messages have a recipient. For the global chat the result is empty, as no
    // particular users are concerned.
    return 'to' in message ? [message.from, message.to] : []
  }

  private between(one: string, other: string): DirectMessage[] {
    return this.direct.filter(
      ({ from, to }) => (from === one && to === other) || (from === other && to === one),
    )
  }

  /**
   * Only what the partner wrote to the viewer; the viewer's own messages aren't included, even if
   * the partner hasn't read them.
   */
  private unread(viewer: string, partner: string): DirectMessage[] {
    return this.direct.filter(
      ({ from, to, is_read }) => from === partner && to === viewer && !is_read,
    )
  }

  private metadata() {
    return { id: crypto.randomUUID(), created_at: this.world.date().toISOString() }
  }

  private profile(userId: string): Account['profile'] {
    const account = accounts(this.world).all.get(userId)
    // Every user id in a message needs an account: one that is missing fails the whole list or
    // page.
    if (!account) throw new ApiError(404, 'NOT_FOUND')
    return account.profile
  }

  private partner(userId: string): ConversationPartnerResponse {
    // Names each field, so that the rest of the profile stays out of the response.
    const { id, username, name, avatar, name_color, badges } = this.profile(userId)
    return { id, username, name, avatar, name_color, badges }
  }

  private sender(userId: string) {
    const { id, username, name, avatar, name_color } = this.profile(userId)
    return {
      sender_id: id,
      sender_username: username,
      sender_name: name,
      sender_avatar: avatar,
      sender_name_color: name_color,
    }
  }

  /**
   * Replaces both user ids with the details of the sender; the recipient isn't part of the
   * response.
   */
  private withSender({ from, to: _, ...message }: DirectMessage): DirectMessageResponse {
    return { ...message, ...this.sender(from) }
  }

  private withGlobalSender({ from, ...message }: GlobalMessage): GlobalChatMessageResponse {
    const { is_admin, badges } = this.profile(from)
    return { ...message, ...this.sender(from), sender_is_admin: is_admin, sender_badges: badges }
  }
}

/**
 * Generic, so that a message keeps the type of its list and both kinds can be looked up.
 */
export function requireMessage<Message extends { id: string }>(
  messages: readonly Message[],
  id: string,
): Message {
  const message = messages.find((known) => known.id === id)
  if (!message) throw new ApiError(404, 'MESSAGE_NOT_FOUND')
  return message
}

function requireOwnMessage<Message extends { id: string; from: string }>(
  messages: Message[],
  viewer: string,
  id: string,
): Message {
  const message = requireMessage(messages, id)
  // An unknown id gives 404 above, somebody else's message 403 here.
  if (message.from !== viewer) throw new ApiError(403, 'FORBIDDEN')
  return message
}

export const messages = stateSlice((world) => new Messages(world))
