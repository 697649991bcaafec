import { DailyRewardClaimer } from './daily-reward-claimer'
import type { DailyRewards } from './daily-reward-claims'
import { UserRealtimeBridge } from './user-realtime-bridge'

interface AccountBridgesProps {
  userId: string
  dailyRewards: DailyRewards | undefined
}

/** Background services of the signed-in user: realtime updates and the daily reward. */
export default function AccountBridges({ userId, dailyRewards }: AccountBridgesProps) {
  return (
    <>
      <UserRealtimeBridge userId={userId} />
      {dailyRewards && <DailyRewardClaimer rewards={dailyRewards} />}
    </>
  )
}
