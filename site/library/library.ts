/*
 * Holds the title lists of users in per-world state, as a map from user id to a map from title id
 * to entry, and changes, reads and compares them. changeEntry and removeEntry write to the maps
 * and then report the change to the activity log. Reading joins an entry with its catalog summary
 * on the spot, so title data is never stored. Hidden titles stay in the maps and are left out when
 * a list is read or compared.
 */
import type {
  AnimeListChangeRequest,
  AnimeListCompatibilityResponse,
  AnimeListEntryResponse,
} from '@/shared/contracts/library.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { seedLibraries } from '../seed/libraries'
import { activity } from '../social/activity'
import { stateSlice, type World } from '../state-and-clock'

/** The title's own data is added when the entry is read. */
export type LibraryEntry = Omit<AnimeListEntryResponse, 'anime'>

/** Entries by title id. */
type Library = Map<number, LibraryEntry>

const libraries = stateSlice(
  (world) =>
    new Map<string, Library>(
      seedLibraries(world.now(), catalog(world).withHidden()).map(({ owner, entries }) => [
        owner,
        new Map(entries.map((entry) => [entry.anilist_id, entry])),
      ]),
    ),
)

/**
 * Stores the empty map that it creates for an unknown user, so what a caller writes into the
 * result reaches the shared state.
 */
export function libraryOf(world: World, userId: string): Library {
  const library = libraries(world).get(userId) ?? new Map()
  libraries(world).set(userId, library)
  return library
}

export function changeEntry(
  world: World,
  userId: string,
  change: AnimeListChangeRequest,
): LibraryEntry {
  const { anilist_id } = change
  const library = libraryOf(world, userId)
  const existing = library.get(anilist_id)
  // The catalog is consulted only for a title that isn't in the library yet.
  if (!existing) catalog(world).require(anilist_id)
  // A request may set just a reaction. The status then comes from the existing entry; without one
  // the change ends in a 404.
  const status = 'status' in change ? change.status : existing?.status
  if (!status) throw new ApiError(404, 'NOT_FOUND')
  const now = world.date().toISOString()
  // The default applies only to undefined: leaving the reaction out keeps the old one, while an
  // explicit null clears it.
  const { reaction = existing?.reaction ?? null } = change
  const { id, created_at } = existing ?? { id: crypto.randomUUID(), created_at: now }
  const entry = { id, anilist_id, status, reaction, created_at, updated_at: now }
  library.set(anilist_id, entry)
  // The old entry was replaced in the map, not modified, so both states can be passed on.
  activity(world).recordEntryChange(userId, existing, entry)
  return entry
}

export function removeEntry(world: World, userId: string, anilist_id: number): void {
  if (!libraryOf(world, userId).delete(anilist_id)) throw new ApiError(404, 'NOT_FOUND')
  activity(world).record(userId, { action: 'removed', anilist_id })
}

export function readEntry(world: World, entry: LibraryEntry): AnimeListEntryResponse {
  return { ...entry, anime: catalog(world).summary(entry.anilist_id) }
}

/** Newest entries first. Changing a status or reaction doesn't reorder them. */
export function readLibrary(world: World, userId: string): AnimeListEntryResponse[] {
  const titles = catalog(world)
  return [...libraryOf(world, userId).values()]
    .filter(({ anilist_id }) => !titles.isHidden(anilist_id))
    .sort((one, other) => Date.parse(other.created_at) - Date.parse(one.created_at))
    .map((entry) => readEntry(world, entry))
}

/** Compatibility is the share of the smaller library that the other one contains too. */
export function compareLibraries(
  world: World,
  viewer: string,
  other: string,
): AnimeListCompatibilityResponse {
  const [mine, theirs] = [libraryOf(world, viewer), libraryOf(world, other)]
  const titles = catalog(world)
  const shared = [...mine.values()].flatMap(({ anilist_id, status }) => {
    const entry = theirs.get(anilist_id)
    if (!entry || titles.isHidden(anilist_id)) return []
    const anime = titles.summary(anilist_id)
    const { title = null, image = null } = anime ?? {}
    return [{ anilist_id, title, image, my_status: status, other_status: entry.status }]
  })
  // With libraries of 40 and 10 entries and 7 shared titles, 100 * 7 / 10 gives 70. If either
  // library is empty the result is null, which avoids a division by zero.
  const smaller = Math.min(mine.size, theirs.size)
  return {
    compatibility: smaller > 0 ? Math.round((100 * shared.length) / smaller) : null,
    shared_count: shared.length,
    shared_anime: shared,
  }
}
