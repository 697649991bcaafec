import type { DailyRewards } from '@/shared/session/account/daily-reward-claims'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { claimDailyReward } from './rewards-api'
import { useProgressionRewards } from './use-progression-rewards'

/** What the account's services need to claim and to celebrate the day's reward. */
export const dailyRewards: DailyRewards = {
  claimDailyReward,
  useProgressionRewards,
  celebration: onDemand(() => import('./daily-reward-celebration')),
}
