import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutToast } from '@/shared/api/http/request-options'
import {
  type DailyClaimResponse,
  isDailyClaim,
  isRewardAcknowledgement,
  type RewardAcknowledgeResponse,
} from '@/shared/contracts/progression.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** Returns the same reward when it has already been claimed. */
export async function claimDailyReward(options?: ApiRequestOptions): Promise<DailyClaimResponse> {
  const response = await apiClient.post('/me/progression/daily', undefined, withoutToast(options))
  return requireValid(response, isDailyClaim, 'Некорректная ежедневная награда')
}

/** Claims the reward's notification for this page, so that it is shown in only one tab. */
export async function acknowledgeReward(
  rewardId: string,
  options?: ApiRequestOptions,
): Promise<RewardAcknowledgeResponse> {
  const path = `/me/progression/rewards/${encodePathSegment(rewardId)}/acknowledge`
  const response = await apiClient.post(path, undefined, withoutToast(options))
  return requireValid(response, isRewardAcknowledgement, 'Некорректное подтверждение награды')
}
