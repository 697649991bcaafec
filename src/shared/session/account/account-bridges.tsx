import { DailyRewardClaimer } from './daily-reward-claimer'
import type { DailyRewards } from './daily-reward-claims'
import { UserRealtimeBridge } from './user-realtime-bridge'

interface AccountBridgesProps {
  userId: string
  dailyRewards: DailyRewards | undefined
}

/** What runs beside every page for one signed-in viewer. Another viewer gets a fresh one. */
export default function AccountBridges({ userId, dailyRewards }: AccountBridgesProps) {
  return (
    <>
      <UserRealtimeBridge userId={userId} />
      {dailyRewards && <DailyRewardClaimer rewards={dailyRewards} />}
    </>
  )
}
