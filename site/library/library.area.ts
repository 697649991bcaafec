/*
 * Registers the HTTP routes for reading, changing and comparing users' anime lists. Changes apply
 * to the viewer's own list, whose owner is taken from the session and never from the request.
 * Lists of others are read or compared after a check that the viewer may see the account.
 */
import {
  validateAnimeListChange,
  validateAnimeListCompatibility,
  validateAnimeListEntries,
  validateAnimeListEntry,
} from '@/shared/contracts/library.contract'
import type { Area } from '../api'
import { requireViewer } from '../people/accounts'
import { requireViewableAccount } from '../people/social-graph'
import { changeEntry, compareLibraries, readEntry, readLibrary, removeEntry } from './library'

export const area: Area = (api) => {
  api.on('get', '/animelist', { response: validateAnimeListEntries }, (call) =>
    readLibrary(call.world, requireViewer(call).profile.id),
  )

  const changeRoute = { body: validateAnimeListChange, response: validateAnimeListEntry }
  api.on('post', '/animelist', changeRoute, (call) => {
    const { world, body } = call
    // The stored entry is turned into a response by `readEntry` in a second step.
    const entry = changeEntry(world, requireViewer(call).profile.id, body)
    return readEntry(world, entry)
  })

  api.on('delete', '/animelist/:animeId', {}, (call) => {
    removeEntry(call.world, requireViewer(call).profile.id, Number(call.params['animeId']))
  })

  api.on('get', '/animelist/users/:userId', { response: validateAnimeListEntries }, (call) => {
    const { profile } = requireViewableAccount(call, call.params['userId'] ?? '')
    return readLibrary(call.world, profile.id)
  })

  const compatibilityRoute = { response: validateAnimeListCompatibility }
  api.on('get', '/animelist/compatibility/:userId', compatibilityRoute, (call) => {
    // Comparing needs two people, so a session is required even if the other account is open to
    // view.
    const viewer = requireViewer(call)
    const { profile } = requireViewableAccount(call, call.params['userId'] ?? '')
    return compareLibraries(call.world, viewer.profile.id, profile.id)
  })
}
