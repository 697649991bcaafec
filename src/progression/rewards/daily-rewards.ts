import type { DailyRewards } from '@/shared/session/account/daily-reward-claims'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { claimDailyReward } from './rewards-api'
import { useProgressionRewards } from './use-progression-rewards'

/** What the account services need to claim the daily reward and to celebrate it. */
export const dailyRewards: DailyRewards = {
  claimDailyReward,
  useProgressionRewards,
  celebration: onDemand(() => import('./daily-reward-celebration')),
}
