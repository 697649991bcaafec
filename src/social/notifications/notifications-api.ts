import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { encodeSocialPagination, requireSocialResponse, userPath } from '@/shared/api/social-api'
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

export async function fetchNotifications(
  page?: SocialPaginationRequest | null,
  options?: ApiRequestOptions,
): Promise<NotificationListResponse> {
  const query = encodeSocialPagination(page, validateSocialPaginationRequest)
  return requireSocialResponse(
    await apiClient.get(`/me/notifications${query}`, options),
    validateNotificationList,
  )
}

export async function fetchNotificationUnreadCount(
  options?: ApiRequestOptions,
): Promise<NotificationUnreadCountResponse> {
  return requireSocialResponse(
    await apiClient.get('/me/notifications/unread-count', options),
    validateNotificationUnreadCount,
  )
}

export function markAllNotificationsRead(options?: ApiRequestOptions): Promise<void> {
  return apiClient.empty('POST', '/me/notifications/read-all', undefined, options)
}

export function clearNotifications(options?: ApiRequestOptions): Promise<void> {
  return apiClient.empty('DELETE', '/me/notifications', undefined, options)
}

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
