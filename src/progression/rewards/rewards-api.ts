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

/** The day's reward, also when it has been claimed before. */
export async function claimDailyReward(options?: ApiRequestOptions): Promise<DailyClaimResponse> {
  const reply = await apiClient.post('/me/progression/daily', undefined, withoutToast(options))
  return requireValid(reply, isDailyClaim, 'Некорректная ежедневная награда')
}

/** Asks whether it is for this page to tell the viewer of a reward: only one page ever is. */
export async function acknowledgeReward(
  rewardId: string,
  options?: ApiRequestOptions,
): Promise<RewardAcknowledgeResponse> {
  const path = `/me/progression/rewards/${encodePathSegment(rewardId)}/acknowledge`
  const reply = await apiClient.post(path, undefined, withoutToast(options))
  return requireValid(reply, isRewardAcknowledgement, 'Некорректное подтверждение награды')
}
