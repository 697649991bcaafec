import { type Static, Type } from 'typebox'
import { check } from './check'
import { oneOf, record } from './schemas'

/** Opens one socket of the viewer's channel, once. */
export const RealtimeTicketResponse = record({
  ticket: Type.String({ minLength: 43, maxLength: 43, pattern: '^[A-Za-z0-9_-]+$' }),
})

/** What the server tells all tabs of a signed-in viewer. It names what changed, never the change itself. */
export const UserRealtimeEvent = record({
  type: oneOf([
    'direct_messages_changed',
    'notifications_changed',
    /** Who may see whom: follows, blocks, privacy. */
    'social_access_changed',
    'global_chat_changed',
    'pong',
  ]),
})
export type UserRealtimeEvent = Static<typeof UserRealtimeEvent>

export const isRealtimeTicket = check(RealtimeTicketResponse)
export const isUserRealtimeEvent = check(UserRealtimeEvent)
