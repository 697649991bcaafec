/*
 * Holds the custom lists of all users in one map and applies their rules: limits on lists and
 * entries, unique titles and valid names. Callers look a list up and pass the object back to the
 * methods that change it in place, so those methods trust that ownership was checked by
 * `requireOwn`. Entries store title ids, and the catalog's data is joined when a list is read.
 */
import type {
  CustomListDetailResponse,
  CustomListEntryResponse,
  CustomListResponse,
} from '@/shared/contracts/custom-lists.contract'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { customListLimits } from '@/shared/contracts/tables/library'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { type Account, accounts } from '../people/accounts'
import { seedLibraries } from '../seed/libraries'
import { stateSlice, type World } from '../state-and-clock'

/** The title last added comes first. The titles' own data is added when the list is read. */
interface CustomList extends CustomListResponse {
  entries: Omit<CustomListEntryResponse, 'anime'>[]
}

class CustomLists {
  private readonly all = new Map<string, CustomList>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
    // The seed gets hidden titles too, so a list may hold entries that readers don't see.
    for (const { lists } of seedLibraries(world.now(), catalog(world).withHidden())) {
      for (const list of lists) this.all.set(list.id, list)
    }
  }

  ownedBy(userId: string): CustomList[] {
    // Keeps the map's insertion order: seeded lists first, then new ones as they were created.
    return [...this.all.values()].filter(({ user_id }) => user_id === userId)
  }

  find(id: string | undefined): CustomList | undefined {
    return this.all.get(id ?? '')
  }

  require(id: string | undefined): CustomList {
    const list = this.find(id)
    if (!list) throw new ApiError(404, 'NOT_FOUND')
    return list
  }

  /** A list that its owner may change. */
  requireOwn(id: string | undefined, owner: Account): CustomList {
    // A missing list gives 404 before ownership is considered; someone else's list gives 403.
    const list = this.require(id)
    if (list.user_id !== owner.profile.id) throw new ApiError(403, 'FORBIDDEN')
    return list
  }

  create(owner: Account, name: string): CustomList {
    const { id: user_id } = owner.profile
    // Counted before creation: a user who already has the maximum is refused, one with a list
    // fewer gets the last.
    if (this.ownedBy(user_id).length >= customListLimits.maxListsPerUser) {
      throw new ApiError(409, 'CUSTOM_LIST_LIMIT_REACHED')
    }
    const now = this.world.date().toISOString()
    const dates = { created_at: now, updated_at: now }
    // `listName` may throw here, which is before the list is stored, so an invalid name leaves
    // nothing behind.
    const list = { id: crypto.randomUUID(), user_id, name: listName(name), ...dates, entries: [] }
    this.all.set(list.id, list)
    return list
  }

  rename(list: CustomList, name: string): void {
    list.name = listName(name)
    this.touch(list)
  }

  delete(list: CustomList): void {
    this.all.delete(list.id)
  }

  add(list: CustomList, animeId: number): CustomListEntryResponse {
    // Throws for a title the catalog doesn't accept, before the list is touched.
    const anime = catalog(this.world).require(animeId).summary
    // Comes before the limit, so a duplicate in a full list is reported as a duplicate.
    if (list.entries.some(({ anilist_id }) => anilist_id === animeId)) {
      throw new ApiError(409, 'ANIME_ALREADY_IN_LIST')
    }
    if (list.entries.length >= customListLimits.maxEntriesPerList) {
      throw new ApiError(409, 'CUSTOM_LIST_ENTRY_LIMIT_REACHED')
    }
    // The entry's date and the list's `updated_at` are the same value.
    const added_at = this.touch(list)
    const entry = { id: crypto.randomUUID(), anilist_id: animeId, added_at }
    list.entries.unshift(entry)
    return { ...entry, anime }
  }

  remove(list: CustomList, animeId: number): void {
    const rest = list.entries.filter(({ anilist_id }) => anilist_id !== animeId)
    // An unchanged length means that the title wasn't there. Throwing here leaves `updated_at` as
    // it was.
    if (rest.length === list.entries.length) throw new ApiError(404, 'NOT_FOUND')
    list.entries = rest
    this.touch(list)
  }

  read(list: CustomList): CustomListDetailResponse {
    const owner = accounts(this.world).all.get(list.user_id)
    if (!owner) throw new ApiError(404, 'NOT_FOUND')
    const { id, username, name, avatar } = owner.profile
    // `entries` must follow the spread, which brings the stored entries without their titles'
    // data.
    return { ...list, user: { id, username, name, avatar }, entries: this.entriesOf(list) }
  }

  entriesOf({ entries }: CustomList): CustomListEntryResponse[] {
    const titles = catalog(this.world)
    // Hidden titles are skipped in the result but stay in the list, where they still count towards
    // the limit.
    return entries
      .filter(({ anilist_id }) => !titles.isHidden(anilist_id))
      .map((entry) => ({ ...entry, anime: titles.summary(entry.anilist_id) }))
  }

  private touch(list: CustomList): string {
    list.updated_at = this.world.date().toISOString()
    return list.updated_at
  }
}

function listName(text: string): string {
  const name = normalizeNameText(text)
  // Checked after normalization, so a name made of spaces alone is refused.
  if (name === '') throw new ApiError(422, 'CUSTOM_LIST_NAME_INVALID')
  return name
}

/**
 * Drops the entries by destructuring, for responses that describe a list without its contents.
 */
export function summarize({ entries, ...list }: CustomList): CustomListResponse {
  return list
}

export const customLists = stateSlice((world) => new CustomLists(world))
