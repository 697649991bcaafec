/*
 * Builds the notifications users start with from a table of usernames and ages.
 * `seedNotifications` swaps the usernames for ids and completes post notifications through the
 * `lastPostOf` callback, so the posts have to be there before it's called for those links to be
 * filled in.
 */
import type { NotificationResponse } from '@/shared/contracts/notifications.contract'
import { personId } from './people'
import { roomOnFloorZero } from './watch-rooms'

type References = 'post_id' | 'message_id' | 'room_id' | 'anime_id'

/** Only has the references of its type. */
export type NotificationEvent = Pick<NotificationResponse, 'type'> &
  Partial<Record<Exclude<References, 'anime_id'>, string>> & { anime_id?: number }

export interface NotificationRecord {
  id: string
  /** Who gets the notification. */
  reader: string
  /** Who triggered it. */
  actor: string
  event: NotificationEvent
  /**
   * True unless the row ends with 'unread'.
   */
  is_read: boolean
  created_at: string
}

/**
 * The table calls this as the module loads, so its message ids stay the same between calls of
 * `seedNotifications`, while the records' own ids are new each time.
 */
const id = () => crypto.randomUUID()

/** Recipient, actor, minutes ago, event. Newest first. */
const notifications: [reader: string, actor: string, ago: number, NotificationEvent, 'unread'?][] =
  [
    ['mika', 'rin_s', 5, { type: 'profile_post_created' }, 'unread'],
    ['mika', 'oleg_kometa', 60, { type: 'direct_message', message_id: id() }, 'unread'],
    ['mika', 'olya_kadr', 177, { type: 'global_mention', message_id: id() }, 'unread'],
    ['mika', 'novyi_sosed', 190, { type: 'follow_request' }],
    ['mika', 'g_polozov', 310, { type: 'follow_accepted' }],
    ['mika', 'tasya_m', 573, { type: 'global_mention', message_id: id() }],
    [
      'mika',
      'lev_v_teni',
      1500,
      { type: 'watch_mention', message_id: id(), room_id: roomOnFloorZero, anime_id: 120 },
    ],
    ['mika', 'robot_27', 5900, { type: 'new_follower' }],
    ['rin_s', 'mika', 15, { type: 'direct_message', message_id: id() }, 'unread'],
    ['chai_posle_polunochi', 'nika', 420, { type: 'follow_request' }, 'unread'],
    ['sova', 'yura_ok', 780, { type: 'new_follower' }],
  ]

/** `lastPostOf` returns the id of a user's latest post. */
export function seedNotifications(
  now: number,
  lastPostOf: (author: string) => string | undefined,
): NotificationRecord[] {
  const withPost = (author: string, event: NotificationEvent): NotificationEvent => {
    // `lastPostOf` gets a user id, hence `personId(actor)` below. Other types of event, and
    // authors without a post, go out without a `post_id`. The spread makes a copy, as the table is
    // shared between calls.
    const post_id = event.type === 'profile_post_created' && lastPostOf(author)
    return post_id ? { ...event, post_id } : event
  }
  return notifications.map(([reader, actor, ago, event, unread]) => ({
    id: id(),
    reader: personId(reader),
    actor: personId(actor),
    event: withPost(personId(actor), event),
    is_read: unread === undefined,
    created_at: new Date(now - ago * 60_000).toISOString(),
  }))
}
