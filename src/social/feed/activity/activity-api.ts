/*
 * Loads the activity feed page by page. `useCursorPages` supplies a cursor and an abort signal for
 * each page, and the response passes through `validateActivityPage` before the list gets it.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { requireSocialResponse } from '@/shared/api/http/social-paths'
import { socialKeys } from '@/shared/api/queries/query-keys'
import {
  type ActivityPageResponse,
  validateActivityPage,
} from '@/shared/contracts/activity.contract'
import { feedPageQuery, useCursorPages } from '../cursor-pagination'

/** What the users whom the viewer follows did in their libraries and lists. */
export async function fetchActivityFeed(
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<ActivityPageResponse> {
  const response = await apiClient.get(`/me/feed${feedPageQuery(cursor)}`, withoutCache(options))
  return requireSocialResponse(response, validateActivityPage)
}

export function useActivityFeed() {
  return useCursorPages({
    keyFor: socialKeys.feed,
    isPersonal: true,
    // Passing the signal on lets an abort reach the request itself, not just the code that waits
    // for it.
    loadPage: (cursor, signal) => fetchActivityFeed(cursor, { signal }),
  })
}
