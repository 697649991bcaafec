/*
 * Holds the requests for the viewer's direct messages: reading the list and its pages, marking as
 * read, sending and deleting. What is read or sent back passes a contract validator before a
 * caller gets it, while the calls without a result use `apiClient.empty`. Only the list of
 * conversations comes with a query definition; the other functions are plain calls.
 */
import { queryOptions } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutToast } from '@/shared/api/http/request-options'
import { requireSocialResponse, userPath } from '@/shared/api/http/social-paths'
import { messageKeys } from '@/shared/api/queries/query-keys'
import {
  type ConversationListResponse,
  type ConversationPageRequest,
  type ConversationPageResponse,
  type DirectMessageResponse,
  validateConversationList,
  validateConversationPage,
  validateConversationPageRequest,
  validateDirectMessage,
  validateMessageCreateRequest,
} from '@/shared/contracts/messaging.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { type AuthSessionState, sessionScopeKey } from '@/shared/session/session-scope'

/**
 * Encodes the username as one segment, so a slash in it can't change the path.
 */
const conversationPath = (username: string) =>
  `/me/messages/conversations/${encodePathSegment(username)}`

export async function fetchConversations(
  options?: ApiRequestOptions,
): Promise<ConversationListResponse> {
  return requireSocialResponse(
    await apiClient.get('/me/messages/conversations', options),
    validateConversationList,
  )
}

/** The viewer's conversations in the server's order. Realtime events invalidate them. */
export function conversationsQuery(session: AuthSessionState) {
  // The session's scope is part of the key, so cached lists are kept apart by scope.
  return queryOptions({
    queryKey: messageKeys.conversations(sessionScopeKey(session)),
    // React Query's signal lets a request be aborted when its result is no longer wanted.
    queryFn: ({ signal }) => fetchConversations(withoutToast({ signal })),
    enabled: session.status === 'authenticated',
  })
}

/**
 * Without a page, or with null, the path gets no query string, and the server's defaults apply.
 */
export async function fetchConversationPage(
  username: string,
  page?: ConversationPageRequest | null,
  options?: ApiRequestOptions,
): Promise<ConversationPageResponse> {
  return requireSocialResponse(
    await apiClient.get(`${conversationPath(username)}${encodePage(page ?? {})}`, options),
    validateConversationPage,
  )
}

/**
 * Checks the page and turns it into a query string: a limit of 20 alone gives "?limit=20".
 */
function encodePage(page: unknown): string {
  const { after_id, limit } = requireValid(
    page,
    validateConversationPageRequest,
    'Некорректная страница переписки',
  )
  const query = new URLSearchParams()
  // An `after_id` that is null, undefined or empty is left out.
  if (after_id) query.set('after_id', after_id)
  if (limit !== undefined) query.set('limit', String(limit))
  const text = query.toString()
  // Empty text is returned as it is, so the path doesn't end in a lone question mark.
  return text && `?${text}`
}

/** Marks all messages of the partner as read. */
export function markConversationRead(username: string, options?: ApiRequestOptions): Promise<void> {
  return apiClient.empty('POST', `${conversationPath(username)}/read`, undefined, options)
}

export async function sendDirectMessage(
  username: string,
  body: string,
  options?: ApiRequestOptions,
): Promise<DirectMessageResponse> {
  const request = { body }
  // Comes before the request, so a body that fails the check isn't posted.
  requireValid(request, validateMessageCreateRequest, 'Некорректное личное сообщение')
  return requireSocialResponse(
    await apiClient.post(`${userPath(username)}/messages`, request, options),
    validateDirectMessage,
  )
}

export function deleteDirectMessage(messageId: string, options?: ApiRequestOptions): Promise<void> {
  const path = `/me/messages/${encodePathSegment(messageId)}`
  return apiClient.empty('DELETE', path, undefined, options)
}
