/*
 * Loads and saves the administrators' decisions on titles. The fetch functions check what is sent
 * and what comes back, and the hooks wrap them in queries and a mutation tied to the current
 * viewer. All query keys share one prefix per viewer, which the mutation hands over together with
 * the anime keys, since a decision affects both.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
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
import { requireSessionUser, type SessionScope } from '@/shared/session/session-scope'
import { refetchOnOpen, useAdminPages, useAdminQuery } from '../admin-queries'
import { animeQueryKeys } from '../anime-query-keys'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'

/**
 * The cursor is left out because paging supplies it for each page.
 */
type ContentReviewFilter = Omit<ContentReviewListQuery, 'after_id'>
/** The administrator's id is added when it is sent. */
export type Decision = Omit<ContentReviewDecisionRequest, 'actor_id'>

/**
 * List and detail keys both start with this one, so it matches all of a viewer's reviews at once.
 */
const allReviews = (viewer: SessionScope) => [...adminKeys.viewer(viewer), 'content-reviews']

const contentReviewKeys = {
  all: allReviews,
  // The filter is part of the key, so each combination of search text, status and limit has its
  // own cached pages.
  list: (filter: ContentReviewFilter, viewer: SessionScope) => [
    ...allReviews(viewer),
    'list',
    filter,
  ],
  detail: (animeId: number, viewer: SessionScope) => [...allReviews(viewer), 'detail', animeId],
}

export async function fetchContentReviews(
  search: ContentReviewListQuery,
  signal: AbortSignal,
): Promise<ContentReviewListResponse> {
  requireValid(search, validateContentReviewListQuery, 'Некорректные параметры проверки тайтлов')
  const { after_id, limit, q, status } = search
  // `q` is sent even when empty. `status` is added only when set, because `URLSearchParams` would
  // turn null into the text "null".
  const query = new URLSearchParams({ after_id: String(after_id), limit: String(limit), q })
  if (status !== null) query.append('status', status)
  return requireValid(
    await apiClient.get(`/admin/content-reviews?${query}`, withoutCache({ signal })),
    validateContentReviewList,
    'Некорректный список проверок тайтлов',
  )
}

export function useContentReviews(filter: ContentReviewFilter) {
  return useAdminPages((viewer) => ({
    queryKey: contentReviewKeys.list(filter, viewer),
    // `after_id` is the only part that differs between the pages of one filter.
    fetchAfter: (after_id, signal) => fetchContentReviews({ ...filter, after_id }, signal),
    nextCursor: ({ next_after_id }) => next_after_id,
  }))
}

export async function fetchContentReview(
  animeId: number,
  signal: AbortSignal,
): Promise<ContentReviewResponse> {
  const response = await apiClient.get(
    `/admin/content-reviews/${animeId}`,
    withoutCache({ signal }),
  )
  return requireReviewOf(animeId, response, 'Некорректная проверка тайтла')
}

export function useContentReview(animeId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: contentReviewKeys.detail(animeId, viewer),
    queryFn: ({ signal }) => fetchContentReview(animeId, signal),
    ...refetchOnOpen,
  }))
}

export async function saveContentReviewDecision(
  animeId: number,
  request: ContentReviewDecisionRequest,
  options?: ApiRequestOptions,
): Promise<ContentReviewResponse> {
  // An invalid decision is refused here, before anything is sent.
  requireValid(request, validateContentReviewDecision, 'Некорректное решение по тайтлу')
  const path = `/admin/content-reviews/${animeId}`
  // No toast is shown for a failure, as the form displays the error text itself.
  const response = await apiClient.put(path, request, withoutToast(options))
  // By now the server has answered the PUT, so an error thrown here doesn't mean that the decision
  // wasn't saved.
  return requireReviewOf(animeId, response, 'Некорректный результат проверки тайтла')
}

/**
 * Guards both reading and saving against a valid review of the wrong title. Asking for 22 and
 * getting `anime_id` 21 throws the same text as a malformed response, so callers have one failure
 * to handle.
 */
function requireReviewOf(
  animeId: number,
  response: unknown,
  errorText: string,
): ContentReviewResponse {
  const review = requireValid(response, validateContentReview, errorText)
  if (review.anime_id !== animeId) throw new TypeError(errorText)
  return review
}

export function useContentReviewDecision(animeId: number) {
  const { auth, viewer } = useAdminAccess()
  const action = useAdminMutation(
    ['content-review', animeId],
    [contentReviewKeys.all(viewer), ...animeQueryKeys],
  )
  const save = (decision: Decision, onSaved: (review: ContentReviewResponse) => void) =>
    action.run((options) => {
      // The id is put in after the spread, so the session's user always wins over anything in
      // `decision`.
      const request = { ...decision, actor_id: requireSessionUser(auth).id }
      return saveContentReviewDecision(animeId, request, options)
    }, onSaved)
  return { ...action, save }
}

export type ContentReviewAction = ReturnType<typeof useContentReviewDecision>
