/*
 * Assembles the activity feed from two sources: a few hand-written events, and events derived from
 * the entries, reactions and lists in the seeded libraries. Both are brought to the same shape
 * with a user id and a timestamp, then sorted together. Ids are given out last, by place in the
 * sorted feed.
 */
import type { ActivityDetails } from '../../social/activity'
import type { SeededTitle } from '../catalog/catalog'
import { seedLibraries } from '../libraries'
import { personId } from '../people'

const minute = 60_000

/**
 * `list_id` is left out because list ids come from the seeded libraries; `list` names the position
 * instead and is resolved in `seedActivity`.
 */
interface SeededEvent extends Omit<ActivityDetails, 'list_id'> {
  by: string
  ago: number
  /** Index among the user's lists. */
  list?: number
}

/** Events that the current libraries and lists don't imply. */
const seededEvents: SeededEvent[] = [
  { by: 'tasya_m', ago: 12, action: 'added', anilist_id: 104, new_status: 'watching' },
  {
    by: 'g_polozov',
    ago: 65,
    action: 'reacted',
    anilist_id: 138,
    new_status: 'watched',
    reaction: 'like',
  },
  { by: 'nika', ago: 190, action: 'custom_list_renamed', list: 0, old_list_name: 'Посмотреть' },
  { by: 'lev_v_teni', ago: 370, action: 'custom_list_item_added', list: 0, anilist_id: 135 },
  { by: 'oleg_kometa', ago: 520, action: 'removed', anilist_id: 20431 },
  {
    by: 'rin_s',
    ago: 700,
    action: 'status_changed',
    anilist_id: 139,
    old_status: 'planned',
    new_status: 'watched',
  },
  { by: 'aya_aya', ago: 900, action: 'custom_list_item_removed', list: 0, anilist_id: 127 },
  {
    by: 'lev_v_teni',
    ago: 1300,
    action: 'reacted',
    anilist_id: 107,
    new_status: 'skipped',
    reaction: 'dislike',
  },
]

/** The events above, and those implied by the current libraries and lists. Newest first. */
export function seedActivity(now: number, titles: SeededTitle[]) {
  const libraries = seedLibraries(now, titles)
  const listsOf = (userId: string) => libraries.find(({ owner }) => owner === userId)?.lists ?? []

  const standaloneEvents = seededEvents.map(({ by, ago, list, ...deed }) => {
    const user_id = personId(by)
    // Compares with `undefined` because 0 is a valid index, and the one that the events above use.
    // If the user has no such list, the event stays but carries no `list_id`.
    const list_id = list === undefined ? undefined : listsOf(user_id)[list]?.id
    const created_at = new Date(now - ago * minute).toISOString()
    return { ...deed, ...(list_id && { list_id }), user_id, created_at }
  })
  // An entry yields "added" at its creation and, if it has a reaction, also "reacted" at its last
  // update. Both carry the current status, as the library keeps no earlier one here.
  const libraryEvents = libraries.flatMap(({ owner: user_id, entries, lists }) => [
    ...entries.map(({ anilist_id, status, created_at }) => ({
      user_id,
      created_at,
      anilist_id,
      action: 'added' as const,
      new_status: status,
    })),
    ...entries.flatMap(({ anilist_id, status, reaction, updated_at: created_at }) =>
      reaction
        ? [
            {
              user_id,
              created_at,
              anilist_id,
              reaction,
              action: 'reacted' as const,
              new_status: status,
            },
          ]
        : [],
    ),
    ...lists.map(({ id: list_id, created_at }) => ({
      user_id,
      created_at,
      list_id,
      action: 'custom_list_created' as const,
    })),
  ])
  // Sorting must come before numbering: the newest event gets the id ending in 0. One more event
  // therefore shifts the ids of all older ones, so they don't identify an event across changes to
  // the seed.
  return [...standaloneEvents, ...libraryEvents]
    .sort((one, other) => Date.parse(other.created_at) - Date.parse(one.created_at))
    .map((event, place) => ({
      ...event,
      id: `5eedac70-0000-4000-8000-${String(place).padStart(12, '0')}`,
    }))
}
