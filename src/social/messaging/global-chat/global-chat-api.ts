/*
 * Reads, sends, deletes and reports messages of the global chat over HTTP. What goes out as a page
 * or a message body is validated before the request, and lists and sent messages are validated
 * again when they come back. Deleting and reporting send no body and resolve to nothing.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { encodeSocialPagination, requireSocialResponse } from '@/shared/api/http/social-paths'
import {
  type GlobalChatListResponse,
  type GlobalChatMessageResponse,
  type GlobalChatPageRequest,
  validateGlobalChatList,
  validateGlobalChatMessage,
  validateGlobalChatPageRequest,
  validateMessageCreateRequest,
} from '@/shared/contracts/messaging.contract'
import { requireValid } from '@/shared/contracts/require-valid'

const chatPath = '/me/messages/global'
/**
 * The id is encoded as a single path segment. Reporting appends its own segment to this path.
 */
const messagePath = (messageId: string) => `${chatPath}/${encodePathSegment(messageId)}`

export async function fetchGlobalChatMessages(
  page?: GlobalChatPageRequest | null,
  options?: ApiRequestOptions,
): Promise<GlobalChatListResponse> {
  // Without a page the query is empty; offset 40 and limit 20 give ?offset=40&limit=20.
  const query = encodeSocialPagination(page, validateGlobalChatPageRequest)
  return requireSocialResponse(
    await apiClient.get(`${chatPath}${query}`, options),
    validateGlobalChatList,
  )
}

export async function sendGlobalChatMessage(
  body: string,
  options?: ApiRequestOptions,
): Promise<GlobalChatMessageResponse> {
  const request = { body }
  // Runs before the post, so an invalid body sends nothing. In an async function the error reaches
  // the caller as a rejected promise.
  requireValid(request, validateMessageCreateRequest, 'Некорректное сообщение общего чата')
  return requireSocialResponse(
    await apiClient.post(chatPath, request, options),
    validateGlobalChatMessage,
  )
}

export function deleteGlobalChatMessage(
  messageId: string,
  options?: ApiRequestOptions,
): Promise<void> {
  return apiClient.empty('DELETE', messagePath(messageId), undefined, options)
}

export function reportGlobalChatMessage(
  messageId: string,
  options?: ApiRequestOptions,
): Promise<void> {
  return apiClient.empty('POST', `${messagePath(messageId)}/report`, undefined, options)
}
