import { freshCall, quietCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import {
  type ContentReviewDecisionRequest,
  type ContentReviewListQuery,
  type ContentReviewListResponse,
  type ContentReviewResponse,
  validateContentReview,
  validateContentReviewDecision,
  validateContentReviewList,
  validateContentReviewListQuery,
} from '@/shared/contracts/admin-content-review.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export async function fetchContentReviews(
  search: ContentReviewListQuery,
  signal: AbortSignal,
): Promise<ContentReviewListResponse> {
  requireValid(search, validateContentReviewListQuery, 'Некорректные параметры проверки тайтлов')
  const { after_id, limit, q, status } = search
  const query = new URLSearchParams({ after_id: String(after_id), limit: String(limit), q })
  if (status !== null) query.append('status', status)
  return requireValid(
    await apiClient.get(`/admin/content-reviews?${query}`, freshCall({ signal })),
    validateContentReviewList,
    'Некорректный список проверок тайтлов',
  )
}

export async function fetchContentReview(
  animeId: number,
  signal: AbortSignal,
): Promise<ContentReviewResponse> {
  const reply = await apiClient.get(`/admin/content-reviews/${animeId}`, freshCall({ signal }))
  return requireReviewOf(animeId, reply, 'Некорректная проверка тайтла')
}

export async function saveContentReviewDecision(
  animeId: number,
  request: ContentReviewDecisionRequest,
  options?: ApiRequestOptions,
): Promise<ContentReviewResponse> {
  requireValid(request, validateContentReviewDecision, 'Некорректное решение по тайтлу')
  const path = `/admin/content-reviews/${animeId}`
  const reply = await apiClient.put(path, request, quietCall(options))
  return requireReviewOf(animeId, reply, 'Некорректный результат проверки тайтла')
}

function requireReviewOf(animeId: number, reply: unknown, problem: string): ContentReviewResponse {
  const review = requireValid(reply, validateContentReview, problem)
  if (review.anime_id !== animeId) throw new TypeError(problem)
  return review
}
