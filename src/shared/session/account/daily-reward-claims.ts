import type { ComponentType } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import type {
  DailyClaimResponse,
  ExperienceRewardResponse,
  ProgressionStateResponse,
} from '@/shared/contracts/progression.contract'
import type { OnDemand } from '@/shared/ui/on-demand/on-demand'
import { toast } from '@/shared/ui/toasts/toast'
import { clampTimerDelay } from '@/shared/utils/timer-delay'

export interface CelebrationProps {
  reward: ExperienceRewardResponse
  state: ProgressionStateResponse
  onClose: () => void
}

export type ShowCelebration = (
  reward: ExperienceRewardResponse,
  state: ProgressionStateResponse,
  signal: AbortSignal,
) => Promise<void>

type ClaimDailyReward = (options: ApiRequestOptions) => Promise<DailyClaimResponse>
/** Handles its own errors. */
type HandleReward = (reward: ExperienceRewardResponse, state: ProgressionStateResponse) => void

/** `src/progression/` implements this, and the app root passes it in: shared modules can't import features. */
export interface DailyRewards {
  claimDailyReward: ClaimDailyReward
  useProgressionRewards: (showCelebration: ShowCelebration) => HandleReward
  celebration: OnDemand<{ DailyRewardCelebration: ComponentType<CelebrationProps> }>
}

/** Claims the reward now and at every reset, while the page is visible and online. Returns a function that stops it. */
export function startDailyClaims(claim: ClaimDailyReward, handleReward: HandleReward): () => void {
  const controller = new AbortController()
  const { signal } = controller
  let isClaiming = false
  let nextClaimAt = 0
  /** The same by `performance.now()`: it can't be changed by the viewer, but may stop while the device sleeps. */
  let nextClaimUptime = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function claimIn(delay: number): void {
    clearTimeout(timer)
    timer = setTimeout(claimIfDue, clampTimerDelay(delay))
  }

  async function claimIfDue(): Promise<void> {
    if (isClaiming || document.visibilityState !== 'visible' || !navigator.onLine) return
    // Timers may fire early: start another one for the remaining time.
    const remaining = Math.min(nextClaimAt - Date.now(), nextClaimUptime - performance.now())
    if (remaining > 0) {
      claimIn(remaining)
      return
    }
    isClaiming = true
    try {
      const { reward, state } = await claim({ signal })
      signal.throwIfAborted()
      // Both times come from the server, because the device's clock may be wrong.
      const delay = Date.parse(state.daily.next_reset_at) - Date.parse(state.server_time)
      if (!(delay > 0)) throw new TypeError('Invalid daily reward reset time')
      nextClaimAt = Date.now() + delay
      nextClaimUptime = performance.now() + delay
      claimIn(delay)
      handleReward(reward, state)
    } catch (error) {
      if (signal.aborted) return
      console.error('Daily experience claim failed', errorName(error))
      toast.error('Не удалось получить ежедневную награду. Попробуйте зайти позже.', {
        id: 'daily-experience-error',
      })
    } finally {
      isClaiming = false
    }
  }

  document.addEventListener('visibilitychange', claimIfDue, { signal })
  window.addEventListener('online', claimIfDue, { signal })
  void claimIfDue()
  return () => {
    controller.abort()
    clearTimeout(timer)
  }
}
