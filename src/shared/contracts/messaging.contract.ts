/*
 * Describes direct messages, conversations and the global chat, with the requests that page
 * through them. A conversation is read backwards: the first request has no cursor, and the
 * `next_cursor` of each page becomes the `after_id` of the next request until it is null. The
 * global chat uses an offset instead. Messages that stand alone carry their sender's details,
 * while those within a conversation page name only the sender's id, since the page describes the
 * partner once.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { NameColorStyle, UserBadge } from './profiles.contract'
import { count, dateTime, largeCount, nullable, record, uuid } from './schemas'
import { messagingLimits } from './tables/messaging'

/**
 * The names and avatars built on this may be null, so a display needs a fallback for them.
 */
const text = nullable(Type.String())
const nameColor = nullable(NameColorStyle)
/**
 * A user without badges has an empty array; null isn't valid.
 */
const badges = Type.Array(UserBadge)

/** The sender, for messages outside their conversation. */
const sender = {
  sender_id: uuid,
  sender_username: text,
  sender_name: text,
  sender_avatar: text,
  sender_name_color: nameColor,
}

/**
 * The sender's fields are spread in flat, with the prefix `sender_`, so they don't collide with
 * the message's own `id`.
 */
export const DirectMessageResponse = record({
  id: uuid,
  ...sender,
  body: Type.String(),
  is_read: Type.Boolean(),
  created_at: dateTime,
})
export type DirectMessageResponse = Static<typeof DirectMessageResponse>

/** The other participant of a conversation. */
export const ConversationPartnerResponse = record({
  id: uuid,
  username: text,
  name: text,
  avatar: text,
  name_color: nameColor,
  badges,
})
export type ConversationPartnerResponse = Static<typeof ConversationPartnerResponse>

/**
 * `last_message` can't be null, so a conversation without messages has no valid summary. The
 * message may come from either participant; compare its `sender_id` with the partner's id to tell
 * which.
 */
export const ConversationSummaryResponse = record({
  partner: ConversationPartnerResponse,
  last_message: DirectMessageResponse,
  /** Messages that the viewer hasn't read. */
  unread_count: count,
})
export type ConversationSummaryResponse = Static<typeof ConversationSummaryResponse>

/** Sorted by the latest message, newest first. */
export const ConversationListResponse = record({ items: Type.Array(ConversationSummaryResponse) })
export type ConversationListResponse = Static<typeof ConversationListResponse>

/** `is_read` refers to the recipient. */
export const ConversationMessageResponse = record({
  id: uuid,
  sender_id: uuid,
  body: Type.String(),
  is_read: Type.Boolean(),
  created_at: dateTime,
})
export type ConversationMessageResponse = Static<typeof ConversationMessageResponse>

/** Oldest first. `next_cursor` is the id of the first item, or null if there are no older messages. */
export const ConversationPageResponse = record({
  partner: ConversationPartnerResponse,
  items: Type.Array(ConversationMessageResponse),
  next_cursor: nullable(uuid),
})
export type ConversationPageResponse = Static<typeof ConversationPageResponse>

/** Without the cursor `after_id` the newest messages, otherwise the ones before it. */
export const ConversationPageRequest = record({
  after_id: Type.Optional(nullable(uuid)),
  limit: Type.Optional(
    Type.Integer({ minimum: 1, maximum: messagingLimits.conversationMaxPageSize }),
  ),
})
export type ConversationPageRequest = Static<typeof ConversationPageRequest>

/**
 * The length limit applies only to new messages. The responses accept a body of any length, so
 * lowering the limit doesn't invalidate messages that already exist. A body of spaces passes,
 * because nothing is trimmed here.
 */
export const MessageCreateRequest = record({
  body: Type.String({ minLength: 1, maxLength: messagingLimits.directMessageMaxLength }),
})
export type MessageCreateRequest = Static<typeof MessageCreateRequest>

/**
 * Unlike a direct message, this has no `is_read`, but it adds the sender's badges and whether the
 * sender is an admin.
 */
export const GlobalChatMessageResponse = record({
  id: uuid,
  ...sender,
  sender_is_admin: Type.Boolean(),
  sender_badges: badges,
  body: Type.String(),
  created_at: dateTime,
})
export type GlobalChatMessageResponse = Static<typeof GlobalChatMessageResponse>

/** Oldest first. */
export const GlobalChatListResponse = record({ items: Type.Array(GlobalChatMessageResponse) })
export type GlobalChatListResponse = Static<typeof GlobalChatListResponse>

/**
 * Both fields may be left out, but null fails, unlike for `after_id` above. The schema sets no
 * defaults, so the code that handles the request has to choose them.
 */
export const GlobalChatPageRequest = record({
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 200 })),
  offset: Type.Optional(largeCount),
})
export type GlobalChatPageRequest = Static<typeof GlobalChatPageRequest>

export const validateDirectMessage = check(DirectMessageResponse)
export const validateConversationList = check(ConversationListResponse)
export const validateConversationPage = check(ConversationPageResponse)
/**
 * Checks only the form of the cursor. Whether `after_id` belongs to a message of this conversation
 * can't be seen from the request alone.
 */
export const validateConversationPageRequest = check(ConversationPageRequest)
export const validateMessageCreateRequest = check(MessageCreateRequest)
export const validateGlobalChatMessage = check(GlobalChatMessageResponse)
export const validateGlobalChatList = check(GlobalChatListResponse)
export const validateGlobalChatPageRequest = check(GlobalChatPageRequest)
