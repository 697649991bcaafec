/*
 * Requests and query options for the viewer's notifications and for subscriptions to one user's
 * posts. The fetch functions pass each response through a contract validator before returning it,
 * and the query functions wrap them with a cache key tied to the session. The commands return no
 * data, so whoever calls them has to refetch the queries they affect.
 */
import { queryOptions } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import {
  encodeSocialPagination,
  requireSocialResponse,
  userPath,
} from '@/shared/api/http/social-paths'
import { socialKeys } from '@/shared/api/queries/query-keys'
import {
  type NotificationListResponse,
  type NotificationUnreadCountResponse,
  type ProfileNotificationSubscriptionResponse,
  type SocialPaginationRequest,
  validateNotificationList,
  validateNotificationUnreadCount,
  validateProfileNotificationSubscription,
  validateSocialPaginationRequest,
} from '@/shared/contracts/notifications.contract'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'
import { countUnread } from './count-unread'

export async function fetchNotifications(
  page?: SocialPaginationRequest | null,
  options?: ApiRequestOptions,
): Promise<NotificationListResponse> {
  // The page request goes through its own validator while being encoded, before anything is sent.
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  return requireSocialResponse(
    await apiClient.get(`/me/notifications${query}`, options),
    validateNotificationList,
  )
}

export function notificationsQuery(session: AuthSessionState) {
  // The key extends the session's notifications key with 'list', so invalidating that shorter key
  // also reaches this query. There is no `enabled` here: the caller has to add it, as
  // useNotifications does.
  return queryOptions({
    queryKey: [...socialKeys.notifications(sessionScopeKey(session)), 'list'],
    queryFn: ({ signal }) => fetchNotifications(undefined, withoutCache({ signal })),
  })
}

export async function fetchNotificationUnreadCount(
  options?: ApiRequestOptions,
): Promise<NotificationUnreadCountResponse> {
  return requireSocialResponse(
    await apiClient.get('/me/notifications/unread-count', options),
    validateNotificationUnreadCount,
  )
}

/** The number of unread notifications, without those for messages in an open conversation. */
export function unreadCountQuery(session: AuthSessionState) {
  // Kept in a variable because the query function reads the cached count under the same key.
  const queryKey = socialKeys.notificationsUnreadCount(sessionScopeKey(session))
  return queryOptions({
    queryKey,
    // countUnread gets the last cached count, or 0 before the first load, and a function instead
    // of a finished response, so it controls when the request is made.
    queryFn: ({ signal, client }) =>
      countUnread(
        client.getQueryData<number>(queryKey) ?? 0,
        async () => (await fetchNotificationUnreadCount(withoutCache({ signal }))).count,
      ),
    enabled: session.status === 'authenticated',
  })
}

export function markAllNotificationsRead(options?: ApiRequestOptions): Promise<void> {
  return apiClient.empty('POST', '/me/notifications/read-all', undefined, options)
}

export function clearNotifications(options?: ApiRequestOptions): Promise<void> {
  return apiClient.empty('DELETE', '/me/notifications', undefined, options)
}

/**
 * Reading, subscribing and unsubscribing share this path and differ only in the HTTP method.
 */
const subscriptionPath = (username: string) => `${userPath(username)}/notifications-subscription`

export async function fetchProfileNotificationSubscription(
  username: string,
  options?: ApiRequestOptions,
): Promise<ProfileNotificationSubscriptionResponse> {
  return requireSocialResponse(
    await apiClient.get(subscriptionPath(username), options),
    validateProfileNotificationSubscription,
  )
}

export function profileNotificationSubscriptionQuery(session: AuthSessionState, username: string) {
  // The key holds both the username and the session, so neither another profile nor another viewer
  // gets this cached state.
  return queryOptions({
    queryKey: socialKeys.profileNotificationSubscription(username, sessionScopeKey(session)),
    queryFn: ({ signal }) =>
      fetchProfileNotificationSubscription(username, withoutCache({ signal })),
    enabled: session.status === 'authenticated',
  })
}

export function subscribeProfileNotifications(
  username: string,
  options?: ApiRequestOptions,
): Promise<void> {
  return apiClient.empty('POST', subscriptionPath(username), undefined, options)
}

export function unsubscribeProfileNotifications(
  username: string,
  options?: ApiRequestOptions,
): Promise<void> {
  return apiClient.empty('DELETE', subscriptionPath(username), undefined, options)
}
