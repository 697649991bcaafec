/*
 * Registers the HTTP routes of users' custom lists. Handlers that change a list first establish
 * the viewer and, for an existing list, its ownership; then they let the lists' state make the
 * change. Creating, renaming, adding and removing are also recorded in the viewer's activity,
 * after the change has succeeded, so a refused request leaves no trace there. Reading someone's
 * lists depends on whether the viewer may see that account.
 */
import {
  validateCustomList,
  validateCustomListCreateRequest,
  validateCustomListDetail,
  validateCustomListEntry,
  validateCustomListEntryRequest,
  validateCustomListMembership,
  validateCustomListRenameRequest,
  validateCustomLists,
} from '@/shared/contracts/custom-lists.contract'
import type { Area } from '../api'
import { catalog } from '../catalog/catalog'
import { requireViewer } from '../people/accounts'
import { requireViewableAccount } from '../people/social-graph'
import { activity } from '../social/activity'
import { customLists, summarize } from './custom-lists'

export const area: Area = (api) => {
  api.on('get', '/customlists', { response: validateCustomLists }, (call) =>
    customLists(call.world).ownedBy(requireViewer(call).profile.id).map(summarize),
  )

  const createRoute = { body: validateCustomListCreateRequest, response: validateCustomList }
  api.on('post', '/customlists', { ...createRoute, status: 201 }, (call) => {
    const { world, body } = call
    const viewer = requireViewer(call)
    const firstTitle = body.initial_anilist_id
    // Checked before the list is created, so that an unknown title doesn't leave an empty list and
    // an activity record behind.
    if (firstTitle) catalog(world).require(firstTitle)
    const list = customLists(world).create(viewer, body.name)
    activity(world).record(viewer.profile.id, { action: 'custom_list_created', list_id: list.id })
    // The first title is added without an activity record of its own; the creation is the only
    // one.
    if (firstTitle) customLists(world).add(list, firstTitle)
    return summarize(list)
  })

  api.on('get', '/customlists/users/:userId', { response: validateCustomLists }, (call) => {
    // Throws if the viewer may not see the account, so the lists aren't even looked up.
    const { profile } = requireViewableAccount(call, call.params['userId'] ?? '')
    return customLists(call.world).ownedBy(profile.id).map(summarize)
  })

  // Returns the ids of the viewer's lists that contain the title. The result is an empty array if
  // there are none.
  api.on(
    'get',
    '/customlists/contains/:animeId',
    { response: validateCustomListMembership },
    (call) =>
      customLists(call.world)
        .ownedBy(requireViewer(call).profile.id)
        .filter(({ entries }) =>
          entries.some(({ anilist_id }) => anilist_id === Number(call.params['animeId'])),
        )
        .map(({ id }) => id),
  )

  api.on('get', '/customlists/:listId', { response: validateCustomListDetail }, (call) => {
    // The list comes first because only it tells whose account has to be viewable. An unknown id
    // therefore ends in NOT_FOUND before any check of access.
    const list = customLists(call.world).require(call.params['listId'])
    requireViewableAccount(call, list.user_id)
    return customLists(call.world).read(list)
  })

  const renameRoute = { body: validateCustomListRenameRequest, response: validateCustomList }
  api.on('patch', '/customlists/:listId', renameRoute, (call) => {
    const lists = customLists(call.world)
    const viewer = requireViewer(call)
    const list = lists.requireOwn(call.params['listId'], viewer)
    // Taken before the renaming, which changes this same object: read afterwards, `name` would be
    // the new one.
    const { id: list_id, name: old_list_name } = list
    lists.rename(list, call.body.name)
    activity(call.world).record(viewer.profile.id, {
      action: 'custom_list_renamed',
      list_id,
      old_list_name,
    })
    return summarize(list)
  })

  api.on('delete', '/customlists/:listId', {}, (call) => {
    const lists = customLists(call.world)
    // The list must be resolved through `requireOwn`, as `delete` itself doesn't check the owner.
    lists.delete(lists.requireOwn(call.params['listId'], requireViewer(call)))
  })

  const addRoute = { body: validateCustomListEntryRequest, response: validateCustomListEntry }
  api.on('post', '/customlists/:listId/entries', { ...addRoute, status: 201 }, (call) => {
    const lists = customLists(call.world)
    const viewer = requireViewer(call)
    const list = lists.requireOwn(call.params['listId'], viewer)
    const { anilist_id } = call.body
    // Throws for an unknown title, a duplicate or a full list, and then the activity below isn't
    // recorded.
    const entry = lists.add(list, anilist_id)
    const list_id = list.id
    activity(call.world).record(viewer.profile.id, {
      action: 'custom_list_item_added',
      list_id,
      anilist_id,
    })
    return entry
  })

  api.on('delete', '/customlists/:listId/entries/:animeId', {}, (call) => {
    const lists = customLists(call.world)
    const viewer = requireViewer(call)
    const list = lists.requireOwn(call.params['listId'], viewer)
    // Text that isn't a number becomes NaN, which matches no entry, so `remove` answers NOT_FOUND
    // as it does for a title that isn't in the list.
    const anilist_id = Number(call.params['animeId'])
    lists.remove(list, anilist_id)
    const list_id = list.id
    activity(call.world).record(viewer.profile.id, {
      action: 'custom_list_item_removed',
      list_id,
      anilist_id,
    })
  })
}
