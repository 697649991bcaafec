/*
 * Describes the notification data exchanged with the server and builds a validator from each
 * exported schema. A notification is a union of records told apart by `type`, and each variant
 * fixes which of the four target ids are set and which are null. The list schema reuses that
 * union, so one malformed item makes the whole list invalid. The static types are derived from the
 * schemas, so a change to a schema changes both the runtime check and the compile-time type.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import {
  count,
  dateTime,
  largeCount,
  nullable,
  oneOf,
  positiveInteger,
  record,
  uuid,
} from './schemas'
import { socialPaging } from './tables/profiles'

/** Pagination for lists of people and notifications. The server has defaults for both. */
export const SocialPaginationRequest = record({
  offset: Type.Optional(largeCount),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: socialPaging.maxPageSize })),
})
export type SocialPaginationRequest = Static<typeof SocialPaginationRequest>

const text = nullable(Type.String())

/** The fields of every notification. Which of the ids aren't null depends on the type. */
const event = {
  id: uuid,
  actor_username: text,
  actor_name: text,
  actor_avatar: text,
  is_read: Type.Boolean(),
  created_at: dateTime,
}
/**
 * Spread this before the specific ids: a later key replaces the null schema, while the reverse
 * order would force the id back to null.
 */
const nothing = {
  post_id: Type.Null(),
  message_id: Type.Null(),
  room_id: Type.Null(),
  anime_id: Type.Null(),
}

/**
 * A value must fit one variant completely. A `new_follower` with a `message_id` fits none: the
 * first variant wants null there, and the others want another `type`.
 */
export const NotificationResponse = Type.Union([
  record({
    ...event,
    ...nothing,
    type: oneOf(['new_follower', 'follow_request', 'follow_accepted']),
  }),
  record({
    ...event,
    ...nothing,
    type: oneOf(['direct_message', 'global_mention']),
    message_id: uuid,
  }),
  record({
    ...event,
    type: Type.Literal('watch_mention'),
    post_id: Type.Null(),
    message_id: uuid,
    room_id: uuid,
    anime_id: positiveInteger,
  }),
  record({ ...event, ...nothing, type: Type.Literal('profile_post_created'), post_id: uuid }),
])
export type NotificationResponse = Static<typeof NotificationResponse>

/** Newest first. */
export const NotificationListResponse = record({
  items: Type.Array(NotificationResponse),
  unread_count: count,
})
export type NotificationListResponse = Static<typeof NotificationListResponse>

/**
 * The shorthand makes a field named `count` whose schema is the imported `count`.
 */
export const NotificationUnreadCountResponse = record({ count })
export type NotificationUnreadCountResponse = Static<typeof NotificationUnreadCountResponse>

/** Whether the viewer gets notifications about a user's new posts. */
export const ProfileNotificationSubscriptionResponse = record({ enabled: Type.Boolean() })
export type ProfileNotificationSubscriptionResponse = Static<
  typeof ProfileNotificationSubscriptionResponse
>

/**
 * An empty object passes, as both fields are optional, but an unknown key such as `page` doesn't.
 */
export const validateSocialPaginationRequest = check(SocialPaginationRequest)
export const validateNotification = check(NotificationResponse)
export const validateNotificationList = check(NotificationListResponse)
export const validateNotificationUnreadCount = check(NotificationUnreadCountResponse)
export const validateProfileNotificationSubscription = check(
  ProfileNotificationSubscriptionResponse,
)
