/*
 * Keeps one list of user events, newest first, and expands them into feed entries. Recording
 * stores only ids, statuses and reactions; titles, images, list names and author details are
 * looked up when an event is read, so an old event shows the current ones. Reading a feed takes
 * two steps: feedOf picks the events, then read fills in each of them. The first step drops events
 * whose list is gone, before the second asks for that list with require.
 */
import type { ActivityEventResponse } from '@/shared/contracts/activity.contract'
import { catalog } from '../catalog/catalog'
import { customLists } from '../library/custom-lists'
import type { LibraryEntry } from '../library/library'
import { authorOf } from '../people/authors'
import { socialGraph } from '../people/social-graph'
import { seedActivity } from '../seed/feed/activity'
import { stateSlice, type World } from '../state-and-clock'

type Fields = 'anilist_id' | 'list_id' | 'old_list_name' | 'old_status' | 'new_status' | 'reaction'

/** Only has the fields of its action. */
export type ActivityDetails = Pick<ActivityEventResponse, 'action'> & {
  [Field in Fields]?: NonNullable<ActivityEventResponse[Field]>
}

type Event = ActivityDetails & Pick<ActivityEventResponse, 'id' | 'user_id' | 'created_at'>

/**
 * Events lack the fields that don't belong to their action, while the response has null there.
 */
const emptyEvent = {
  anilist_id: null,
  list_id: null,
  list_name: null,
  old_list_name: null,
  title: null,
  image: null,
  old_status: null,
  new_status: null,
  reaction: null,
}

class Activity {
  /** Newest first. */
  private readonly events: Event[]
  private readonly world: World

  constructor(world: World) {
    this.world = world
    this.events = seedActivity(world.now(), catalog(world).withHidden())
  }

  record(user_id: string, details: ActivityDetails): void {
    // Adding at the front keeps the newest first, also among events recorded in the same call.
    this.events.unshift({
      id: crypto.randomUUID(),
      user_id,
      created_at: this.world.date().toISOString(),
      ...details,
    })
  }

  /** Adds the events for a changed library entry. */
  recordEntryChange(userId: string, before: LibraryEntry | undefined, after: LibraryEntry): void {
    const { anilist_id, status: new_status, reaction } = after
    if (!before) {
      this.record(userId, { action: 'added', anilist_id, new_status })
    } else if (before.status !== new_status) {
      const old_status = before.status
      this.record(userId, { action: 'status_changed', anilist_id, old_status, new_status })
    }
    // Independent of the branches above, so one change can add two events: a new entry with a
    // reaction gives 'added' and then 'reacted', which ends up in front. Removing a reaction adds
    // nothing.
    if (reaction && reaction !== before?.reaction) {
      this.record(userId, { action: 'reacted', anilist_id, new_status, reaction })
    }
  }

  /** Activity of the followed users, without deleted lists and hidden titles. */
  feedOf(userId: string): Event[] {
    const lists = customLists(this.world)
    const titles = catalog(this.world)
    const followed = new Set(socialGraph(this.world).followedBy(userId))
    // An event without a list or an anime passes the check for it.
    return this.events.filter(
      ({ user_id, list_id, anilist_id }) =>
        followed.has(user_id) &&
        (!list_id || lists.find(list_id)) &&
        !(anilist_id && titles.isHidden(anilist_id)),
    )
  }

  read(event: Event): ActivityEventResponse {
    const { anilist_id, list_id, user_id } = event
    const anime = anilist_id ? catalog(this.world).summary(anilist_id) : null
    const list = list_id ? customLists(this.world).require(list_id) : null
    // Later spreads win: the nulls come first, and the event's own fields replace them.
    return {
      ...emptyEvent,
      ...event,
      ...authorOf(this.world, user_id),
      list_name: list?.name ?? null,
      title: anime?.title ?? null,
      image: anime?.image ?? null,
    } as ActivityEventResponse
  }
}

export const activity = stateSlice((world) => new Activity(world))
