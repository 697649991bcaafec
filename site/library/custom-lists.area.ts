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
  api.on('get', '/customlists', { reply: validateCustomLists }, (call) =>
    customLists(call.world).ownedBy(requireViewer(call).profile.id).map(summarize),
  )

  const creation = { body: validateCustomListCreateRequest, reply: validateCustomList }
  api.on('post', '/customlists', { ...creation, status: 201 }, (call) => {
    const { world, body } = call
    const viewer = requireViewer(call)
    const first = body.initial_anilist_id
    if (first) catalog(world).require(first)
    const list = customLists(world).create(viewer, body.name)
    activity(world).note(viewer.profile.id, { action: 'custom_list_created', list_id: list.id })
    if (first) customLists(world).add(list, first)
    return summarize(list)
  })

  api.on('get', '/customlists/users/:userId', { reply: validateCustomLists }, (call) => {
    const { profile } = requireViewableAccount(call, call.params['userId'] ?? '')
    return customLists(call.world).ownedBy(profile.id).map(summarize)
  })

  api.on('get', '/customlists/contains/:animeId', { reply: validateCustomListMembership }, (call) =>
    customLists(call.world)
      .ownedBy(requireViewer(call).profile.id)
      .filter(({ entries }) =>
        entries.some(({ anilist_id }) => anilist_id === Number(call.params['animeId'])),
      )
      .map(({ id }) => id),
  )

  api.on('get', '/customlists/:listId', { reply: validateCustomListDetail }, (call) => {
    const list = customLists(call.world).require(call.params['listId'])
    requireViewableAccount(call, list.user_id)
    return customLists(call.world).read(list)
  })

  const renaming = { body: validateCustomListRenameRequest, reply: validateCustomList }
  api.on('patch', '/customlists/:listId', renaming, (call) => {
    const lists = customLists(call.world)
    const viewer = requireViewer(call)
    const list = lists.requireOwn(call.params['listId'], viewer)
    const { id: list_id, name: old_list_name } = list
    lists.rename(list, call.body.name)
    activity(call.world).note(viewer.profile.id, {
      action: 'custom_list_renamed',
      list_id,
      old_list_name,
    })
    return summarize(list)
  })

  api.on('delete', '/customlists/:listId', {}, (call) => {
    const lists = customLists(call.world)
    lists.delete(lists.requireOwn(call.params['listId'], requireViewer(call)))
  })

  const addition = { body: validateCustomListEntryRequest, reply: validateCustomListEntry }
  api.on('post', '/customlists/:listId/entries', { ...addition, status: 201 }, (call) => {
    const lists = customLists(call.world)
    const viewer = requireViewer(call)
    const list = lists.requireOwn(call.params['listId'], viewer)
    const { anilist_id } = call.body
    const entry = lists.add(list, anilist_id)
    const list_id = list.id
    activity(call.world).note(viewer.profile.id, {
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
    const anilist_id = Number(call.params['animeId'])
    lists.remove(list, anilist_id)
    const list_id = list.id
    activity(call.world).note(viewer.profile.id, {
      action: 'custom_list_item_removed',
      list_id,
      anilist_id,
    })
  })
}
