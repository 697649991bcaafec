import { type Static, Type } from 'typebox'
import { check } from './check'
import { oneOf, record } from './schemas'

/** A one-time ticket for a WebSocket. */
export const RealtimeTicketResponse = record({
  ticket: Type.String({ minLength: 43, maxLength: 43, pattern: '^[A-Za-z0-9_-]+$' }),
})

/** Events for all tabs of a signed-in user. They say only what has changed, so the client refetches it. */
export const UserRealtimeEvent = record({
  type: oneOf([
    'direct_messages_changed',
    'notifications_changed',
    /** Follows, blocks or privacy settings. */
    'social_access_changed',
    'global_chat_changed',
    'pong',
  ]),
})
export type UserRealtimeEvent = Static<typeof UserRealtimeEvent>

export const isRealtimeTicket = check(RealtimeTicketResponse)
export const isUserRealtimeEvent = check(UserRealtimeEvent)
