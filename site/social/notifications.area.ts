/*
 * Registers the HTTP routes for reading, marking and clearing the viewer's notifications, and for
 * subscribing to another user's posts. Handlers resolve the viewer first or along the way and
 * leave the list itself to the per-world notification state. Subscriptions are kept in a separate
 * map from author id to the ids of subscribers, which is read again when a post is published.
 */
import {
  validateNotificationList,
  validateNotificationUnreadCount,
  validateProfileNotificationSubscription,
  validateSocialPaginationRequest,
} from '@/shared/contracts/notifications.contract'
import { ApiError, type Area, type Call, withNumbers } from '../api'
import { requireViewer } from '../people/accounts'
import { sendRealtimeEvent } from '../people/realtime'
import { requireNamedAccount, socialGraph } from '../people/social-graph'
import { notifications, postSubscribers } from './notifications'

export const area: Area = (api) => {
  const { world } = api
  const all = () => notifications(world)
  const viewerId = (call: Call<undefined, unknown>) => requireViewer(call).profile.id

  const listRoute = {
    query: validateSocialPaginationRequest,
    readQuery: withNumbers('offset', 'limit'),
    response: validateNotificationList,
  }
  api.on('get', '/me/notifications', listRoute, (call) => all().page(viewerId(call), call.query))

  const unreadCountRoute = { response: validateNotificationUnreadCount }
  api.on('get', '/me/notifications/unread-count', unreadCountRoute, (call) => ({
    count: all().countUnread(viewerId(call)),
  }))

  // Updates the unread count in the viewer's other tabs.
  api.on('post', '/me/notifications/read-all', {}, (call) => {
    all().markRead(viewerId(call))
    sendRealtimeEvent(world, viewerId(call), 'notifications_changed')
  })
  api.on('delete', '/me/notifications', {}, (call) => {
    all().clear(viewerId(call))
    // Sent after the list is emptied, so that a tab which reloads on the event gets the new state.
    sendRealtimeEvent(world, viewerId(call), 'notifications_changed')
  })

  const path = '/users/:username/notifications-subscription'
  const subscribersOf = (userId: string) => {
    // A new set has to be stored in the map before it is returned. Otherwise the first subscriber
    // would be added to a set that nobody else holds.
    const subscribers = postSubscribers(world).get(userId) ?? new Set<string>()
    postSubscribers(world).set(userId, subscribers)
    return subscribers
  }
  api.on('get', path, { response: validateProfileNotificationSubscription }, (call) => ({
    enabled: subscribersOf(requireNamedAccount(call).profile.id).has(viewerId(call)),
  }))
  api.on('post', path, {}, (call) => {
    const viewer = viewerId(call)
    const { id } = requireNamedAccount(call).profile
    if (viewer === id) throw new ApiError(403, 'PROFILE_NOTIFICATION_SELF_SUBSCRIBE')
    if (socialGraph(world).isBlockedEitherWay(viewer, id)) {
      throw new ApiError(403, 'PROFILE_NOTIFICATION_FORBIDDEN')
    }
    // A follow request that is still pending is not enough. The status is checked again on
    // delivery, because it can change after subscribing.
    if (socialGraph(world).status(viewer, id) !== 'accepted') {
      throw new ApiError(403, 'PROFILE_NOTIFICATION_FOLLOW_REQUIRED')
    }
    // Subscribing twice changes nothing, since the ids are in a set.
    subscribersOf(id).add(viewer)
  })
  api.on('delete', path, {}, (call) => {
    subscribersOf(requireNamedAccount(call).profile.id).delete(viewerId(call))
  })
}
