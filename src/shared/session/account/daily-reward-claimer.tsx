import { type ComponentType, useCallback, useEffect, useState } from 'react'
import {
  type CelebrationProps,
  type DailyRewards,
  type ShowCelebration,
  startDailyClaims,
} from './daily-rewards'

interface Celebration extends Omit<CelebrationProps, 'onClose'> {
  signal: AbortSignal
  Dialog: ComponentType<CelebrationProps>
}

export function DailyRewardClaimer({ rewards }: { rewards: DailyRewards }) {
  const { claimDailyReward, useProgressionRewards, loadCelebration } = rewards
  const [celebration, setCelebration] = useState<Celebration>()
  const showCelebration = useCallback<ShowCelebration>(
    async (reward, state, signal) => {
      const Dialog = await loadCelebration()
      if (!signal.aborted) setCelebration({ reward, state, signal, Dialog })
    },
    [loadCelebration],
  )
  const handleReward = useProgressionRewards(showCelebration)
  useEffect(
    () => startDailyClaims(claimDailyReward, handleReward),
    [claimDailyReward, handleReward],
  )

  if (!celebration || celebration.signal.aborted) return null
  const { reward, state, Dialog } = celebration
  const close = () => setCelebration(undefined)
  return <Dialog key={reward.id} reward={reward} state={state} onClose={close} />
}
