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
/** Reports its own failures. */
type HandleReward = (reward: ExperienceRewardResponse, state: ProgressionStateResponse) => void

/** What the feature of experience and rewards does for the daily one. The root hands its module in. */
export interface DailyRewards {
  claimDailyReward: ClaimDailyReward
  useProgressionRewards: (showCelebration: ShowCelebration) => HandleReward
  celebration: OnDemand<{ DailyRewardCelebration: ComponentType<CelebrationProps> }>
}

/** Claims the reward now and at every reset, while the page is seen and online. Returns what ends it. */
export function startDailyClaims(claim: ClaimDailyReward, handleReward: HandleReward): () => void {
  const ending = new AbortController()
  const { signal } = ending
  let claiming = false
  let nextClaimAt = 0
  /** The same by the page's own clock, which nobody sets, but which stands while the device sleeps. */
  let nextClaimDue = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function claimIn(delay: number): void {
    clearTimeout(timer)
    timer = setTimeout(claimIfDue, clampTimerDelay(delay))
  }

  async function claimIfDue(): Promise<void> {
    if (claiming || document.visibilityState !== 'visible' || !navigator.onLine) return
    // Timers don't keep to the clock exactly: one that comes too early waits for the rest.
    const rest = Math.min(nextClaimAt - Date.now(), nextClaimDue - performance.now())
    if (rest > 0) {
      claimIn(rest)
      return
    }
    claiming = true
    try {
      const { reward, state } = await claim({ signal })
      signal.throwIfAborted()
      // Both times are the server's: the viewer's clock may be wrong.
      const delay = Date.parse(state.daily.next_reset_at) - Date.parse(state.server_time)
      if (!(delay > 0)) throw new TypeError('Invalid daily reward reset time')
      nextClaimAt = Date.now() + delay
      nextClaimDue = performance.now() + delay
      claimIn(delay)
      handleReward(reward, state)
    } catch (error) {
      if (signal.aborted) return
      console.error('Daily experience claim failed', errorName(error))
      toast.error('Не удалось получить ежедневную награду. Попробуйте зайти позже.', {
        id: 'daily-experience-error',
      })
    } finally {
      claiming = false
    }
  }

  document.addEventListener('visibilitychange', claimIfDue, { signal })
  window.addEventListener('online', claimIfDue, { signal })
  void claimIfDue()
  return () => {
    ending.abort()
    clearTimeout(timer)
  }
}
