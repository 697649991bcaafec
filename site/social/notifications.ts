/*
 * Keeps the notifications of all readers in one in-memory list per world and turns records into
 * responses when a page is asked for. New entries come in through addNotification, which also
 * sends the realtime event, so other areas should use it and not the list's own add. A new post
 * reaches its author's subscribers through notifySubscribers, which ends in the same function.
 * Subscriptions are a second piece of per-world state, independent of the list.
 */
import type {
  NotificationListResponse,
  NotificationResponse,
  SocialPaginationRequest,
} from '@/shared/contracts/notifications.contract'
import { accounts } from '../people/accounts'
import { sendRealtimeEvent } from '../people/realtime'
import { socialGraph } from '../people/social-graph'
import {
  type NotificationEvent,
  type NotificationRecord,
  seedNotifications,
} from '../seed/notifications'
import { stateSlice, type World } from '../state-and-clock'
import { posts } from './posts'

const defaultPageSize = 30

/** Newest first. Users are referred to by id. */
class Notifications {
  /**
   * Holds the records of different readers together, so each method filters by reader. The array
   * is replaced on removal, so don't keep a reference to it.
   */
  private all: NotificationRecord[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    // The callback gives the id of the author's newest post, or undefined when the account or a
    // post is missing.
    this.all = seedNotifications(world.now(), (author) => {
      const account = accounts(world).all.get(author)
      return account && posts(world).by(account)[0]?.id
    })
  }

  add(reader: string, actor: string, event: NotificationEvent): void {
    const created_at = this.world.date().toISOString()
    // Inserting at the front keeps the order newest first, which paging relies on.
    this.all.unshift({ id: crypto.randomUUID(), reader, actor, event, is_read: false, created_at })
  }

  countUnread(reader: string): number {
    return this.all.filter((one) => one.reader === reader && !one.is_read).length
  }

  /**
   * Offsets count within the reader's own records: offset 30 and limit 30 give the 31st to the
   * 60th. An offset past the end gives an empty list. The unread count covers the whole list, not
   * just the page.
   */
  page(reader: string, request: SocialPaginationRequest): NotificationListResponse {
    const { offset = 0, limit = defaultPageSize } = request
    const own = this.all.filter((one) => one.reader === reader)
    return {
      items: own.slice(offset, offset + limit).map((one) => this.read(one)),
      unread_count: this.countUnread(reader),
    }
  }

  markRead(reader: string): void {
    for (const one of this.all) if (one.reader === reader) one.is_read = true
  }

  clear(reader: string): void {
    this.all = this.all.filter((one) => one.reader !== reader)
  }

  /** A conversation has a single notification, however many messages are unread. */
  forgetMessages(reader: string, actor: string): void {
    // A record goes only if it fails all four conditions, so notifications of messages that were
    // already read stay.
    this.all = this.all.filter(
      (one) =>
        one.reader !== reader ||
        one.actor !== actor ||
        one.event.type !== 'direct_message' ||
        one.is_read,
    )
  }

  /**
   * The profile is looked up on reading, so a renamed actor appears under the current name, and
   * one without an account gets nulls. The event is spread last so that its own ids replace the
   * null defaults.
   */
  private read({ id, actor, event, is_read, created_at }: NotificationRecord) {
    const profile = accounts(this.world).all.get(actor)?.profile
    return {
      id,
      is_read,
      created_at,
      actor_username: profile?.username ?? null,
      actor_name: profile?.name ?? null,
      actor_avatar: profile?.avatar ?? null,
      post_id: null,
      message_id: null,
      room_id: null,
      anime_id: null,
      ...event,
    } as NotificationResponse
  }
}

export const notifications = stateSlice((world) => new Notifications(world))

/** Adds a notification and tells all open tabs of the recipient. */
export function addNotification(
  world: World,
  reader: string,
  actor: string,
  event: NotificationEvent,
): void {
  // Has to run before the add, or it would remove the new notification as well.
  if (event.type === 'direct_message') notifications(world).forgetMessages(reader, actor)
  notifications(world).add(reader, actor, event)
  sendRealtimeEvent(world, reader, 'notifications_changed')
}

/** Who is subscribed to whose posts: user ids by author. */
export const postSubscribers = stateSlice(() => new Map<string, Set<string>>())

export function notifySubscribers(world: World, author: string, post_id: string): void {
  for (const reader of postSubscribers(world).get(author) ?? []) {
    // Someone who no longer follows the author is skipped but stays subscribed, so notifications
    // resume once a follow is accepted again.
    const follows = socialGraph(world).status(reader, author) === 'accepted'
    if (follows) addNotification(world, reader, author, { type: 'profile_post_created', post_id })
  }
}
