import { freshCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { requireSocialResponse } from '@/shared/api/social-api'
import {
  type ActivityPageResponse,
  validateActivityPage,
} from '@/shared/contracts/activity.contract'
import { feedPageQuery } from '../cursor-pages'

/** What the people whom the viewer follows did in their libraries and lists. */
export async function fetchActivityFeed(
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<ActivityPageResponse> {
  const reply = await apiClient.get(`/me/feed${feedPageQuery(cursor)}`, freshCall(options))
  return requireSocialResponse(reply, validateActivityPage)
}
