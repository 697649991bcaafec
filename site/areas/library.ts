/*
 * Lets viewers keep a list of titles, read another user's list and compare it with their own. A
 * library is keyed by the title's AniList id, and the handlers change it in place. Routes about
 * the viewer's own list start from `requireViewer`, and those about someone else go through
 * `requireOpenAccount`.
 */
import {
  validateAnimeListChange,
  validateAnimeListCompatibility,
  validateAnimeListEntries,
  validateAnimeListEntry,
} from '@/shared/contracts/library.contract'
import { requireViewer } from '../accounts'
import { type Area, Refusal } from '../api'
import { catalogue } from '../catalogue'
import { compareLibraries, libraryOf, readEntry, readLibrary } from '../libraries'
import { requireOpenAccount } from '../social-graph'

export const area: Area = (api) => {
  api.on('get', '/animelist', { reply: validateAnimeListEntries }, (call) =>
    readLibrary(call.world, requireViewer(call).profile.id),
  )

  const change = { body: validateAnimeListChange, reply: validateAnimeListEntry }
  api.on('post', '/animelist', change, (call) => {
    const { world, body } = call
    const library = libraryOf(world, requireViewer(call).profile.id)
    // One route both adds and changes an entry. Only a title that is new to the library has to be
    // found in the catalogue.
    const known = library.get(body.anilist_id)
    if (!known) catalogue(world).require(body.anilist_id)
    // A body without a status keeps the stored one. With no entry to take it from, the request
    // ends in 404.
    const status = 'status' in body ? body.status : known?.status
    if (!status) throw new Refusal(404, 'NOT_FOUND')
    const now = world.date().toISOString()
    // The default replaces only an absent reaction, so an explicit null clears the stored one.
    const { reaction = known?.reaction ?? null } = body
    // A change keeps the entry's id and creation time; only `updated_at` moves.
    const { id, created_at } = known ?? { id: crypto.randomUUID(), created_at: now }
    const entry = { id, anilist_id: body.anilist_id, status, reaction, created_at, updated_at: now }
    library.set(body.anilist_id, entry)
    return readEntry(world, entry)
  })

  api.on('delete', '/animelist/:animeId', {}, (call) => {
    const library = libraryOf(call.world, requireViewer(call).profile.id)
    if (!library.delete(Number(call.params['animeId']))) throw new Refusal(404, 'NOT_FOUND')
  })

  api.on('get', '/animelist/users/:userId', { reply: validateAnimeListEntries }, (call) => {
    const { profile } = requireOpenAccount(call, call.params['userId'] ?? '')
    return readLibrary(call.world, profile.id)
  })

  const compatibility = { reply: validateAnimeListCompatibility }
  api.on('get', '/animelist/compatibility/:userId', compatibility, (call) => {
    const viewer = requireViewer(call)
    const { profile } = requireOpenAccount(call, call.params['userId'] ?? '')
    return compareLibraries(call.world, viewer.profile.id, profile.id)
  })
}
