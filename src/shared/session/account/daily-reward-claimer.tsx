/*
 * Claims the daily reward once the profile is complete, and shows its celebration.
 * `startDailyClaims` passes a claimed reward to the handler from `useProgressionRewards`, which is
 * given `showCelebration` to put a dialog into the state. The dialog queue then decides when it
 * may open.
 */
import { type ComponentType, useCallback, useEffect, useState } from 'react'
import { isProfileComplete } from '@/shared/identity/profile-completion'
import { useDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { useAuthSession } from '../use-auth-session'
import {
  type CelebrationProps,
  type DailyRewards,
  type ShowCelebration,
  startDailyClaims,
} from './daily-reward-claims'

interface Celebration extends Omit<CelebrationProps, 'onClose'> {
  signal: AbortSignal
  Dialog: ComponentType<CelebrationProps>
}

export function DailyRewardClaimer({ rewards }: { rewards: DailyRewards }) {
  const { claimDailyReward, useProgressionRewards, celebration: code } = rewards
  // The celebration would cover the profile setup form.
  const isComplete = isProfileComplete(useAuthSession().user)
  const [celebration, setCelebration] = useState<Celebration>()
  // An aborted celebration gives up its request to open at the next render.
  const canOpen = useDialogQueue(celebration !== undefined && !celebration.signal.aborted)
  const showCelebration = useCallback<ShowCelebration>(
    async (reward, state, signal) => {
      const { DailyRewardCelebration: Dialog } = await code.load()
      // The signal may have been aborted while the dialog's code was loading.
      if (!signal.aborted) setCelebration({ reward, state, signal, Dialog })
    },
    [code],
  )
  const handleReward = useProgressionRewards(showCelebration)
  // Preloaded, because a release may have removed the chunk by the time of the next reward.
  useEffect(() => code.loadWhenIdle(), [code])
  // A changed dependency stops the claims and starts them again, which claims at once, so the
  // functions should keep their identity between renders.
  useEffect(() => {
    if (!isComplete) return
    return startDailyClaims(claimDailyReward, handleReward)
  }, [isComplete, claimDailyReward, handleReward])

  if (!celebration || !canOpen) return null
  const { reward, state, Dialog } = celebration
  const close = () => setCelebration(undefined)
  // The key gives a new reward a fresh dialog, even if it replaces one that is still open.
  return <Dialog key={reward.id} reward={reward} state={state} onClose={close} />
}
