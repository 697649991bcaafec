/*
 * Maps a notification's type to a path inside the app, using the actor, the viewer or the ids that
 * the notification carries.
 */
import type { NotificationResponse } from '@/shared/contracts/notifications.contract'
import { conversationRouteOf, profilePath } from '@/shared/urls/user-paths'

/** The URL that a notification links to; null when its user has no username. */
export function notificationTarget(
  notification: NotificationResponse,
  viewerUsername: string | null,
): string | null {
  const { actor_username: actor } = notification
  switch (notification.type) {
    case 'new_follower':
    case 'follow_accepted':
      return profilePath({ username: actor })
    case 'follow_request':
      // Requests are listed on the viewer's own profile: for the viewer "anna" this gives
      // /user/anna?social=pending. A null username passes through && as null.
      return viewerUsername && `${profilePath({ username: viewerUsername })}?social=pending`
    case 'direct_message':
      return conversationRouteOf(actor)
    case 'global_mention':
      return '/messages/channel/global'
    case 'watch_mention':
      return `/anime/${notification.anime_id}?watchRoom=${notification.room_id}`
    case 'profile_post_created':
      return `/posts/${notification.post_id}`
  }
}
