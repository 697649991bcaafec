import { withoutCache } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { socialKeys } from '@/shared/api/query-keys'
import { requireSocialResponse } from '@/shared/api/social-api'
import {
  type ActivityPageResponse,
  validateActivityPage,
} from '@/shared/contracts/activity.contract'
import { feedPageQuery, useCursorPages } from '../cursor-pages'

/** What the people whom the viewer follows did in their libraries and lists. */
export async function fetchActivityFeed(
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<ActivityPageResponse> {
  const reply = await apiClient.get(`/me/feed${feedPageQuery(cursor)}`, withoutCache(options))
  return requireSocialResponse(reply, validateActivityPage)
}

export function useActivityFeed() {
  return useCursorPages({
    keyFor: socialKeys.feed,
    isPersonal: true,
    loadPage: (cursor, signal) => fetchActivityFeed(cursor, { signal }),
  })
}
