/*
 * Connects the content review requests to the admin query and mutation helpers. Lists and single
 * entries are cached under keys that start with the same viewer-specific prefix. Saving a decision
 * hands that prefix to the mutation together with the title queries, since a decision affects
 * both.
 */
import { adminKeys } from '@/shared/api/query-keys'
import type {
  ContentReviewDecisionRequest,
  ContentReviewListQuery,
  ContentReviewResponse,
} from '@/shared/contracts/admin-content-review.contract'
import { requireSessionUser, type SessionScope } from '@/shared/session/session-scope'
import { readAtEachOpening, useAdminPages, useAdminQuery } from '../admin-queries'
import { titleQueries } from '../title-queries'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'
import {
  fetchContentReview,
  fetchContentReviews,
  saveContentReviewDecision,
} from './content-review-api'

/**
 * The cursor is left out because `readAfter` supplies it for each page; it must not become part of
 * the cache key.
 */
type ContentReviewFilter = Omit<ContentReviewListQuery, 'after_id'>
/** What an administrator decides. Who it was is added when it is sent. */
export type Decision = Omit<ContentReviewDecisionRequest, 'actor_id'>

/**
 * Query keys match by prefix, so this one key covers every list and detail of the viewer. A new
 * key has to start with it to be covered too.
 */
const allReviews = (viewer: SessionScope) => [...adminKeys.viewer(viewer), 'content-reviews']

const contentReviewKeys = {
  all: allReviews,
  // The filter is part of the key, so each combination of status, search and limit has its own
  // cached pages.
  list: (filter: ContentReviewFilter, viewer: SessionScope) => [
    ...allReviews(viewer),
    'list',
    filter,
  ],
  detail: (animeId: number, viewer: SessionScope) => [...allReviews(viewer), 'detail', animeId],
}

export function useContentReviews(filter: ContentReviewFilter) {
  return useAdminPages((viewer) => ({
    queryKey: contentReviewKeys.list(filter, viewer),
    readAfter: (after_id, signal) => fetchContentReviews({ ...filter, after_id }, signal),
    nextCursor: ({ next_after_id }) => next_after_id,
  }))
}

export function useContentReview(animeId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: contentReviewKeys.detail(animeId, viewer),
    // Passing the signal on lets a cancelled query abort its request.
    queryFn: ({ signal }) => fetchContentReview(animeId, signal),
    ...readAtEachOpening,
  }))
}

/**
 * Returns everything the admin mutation offers, such as `pending`, plus a `save` that takes only
 * the decision and a callback for the saved review.
 */
export function useContentReviewDecision(animeId: number) {
  const { auth, viewer } = useAdminAccess()
  const action = useAdminMutation(
    ['content-review', animeId],
    [contentReviewKeys.all(viewer), ...titleQueries],
  )
  const save = (decision: Decision, onSaved: (review: ContentReviewResponse) => void) =>
    action.run((options) => {
      // `actor_id` is spread last, so the session user's id wins over anything in `decision`.
      const request = { ...decision, actor_id: requireSessionUser(auth).id }
      return saveContentReviewDecision(animeId, request, options)
    }, onSaved)
  return { ...action, save }
}

export type ContentReviewAction = ReturnType<typeof useContentReviewDecision>
