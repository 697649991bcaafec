/*
 * Turns an earned reward into query invalidation and a notice for the signed-in viewer. A layout
 * effect keeps an owner record for the current user id in a ref. The handler reads it on each
 * call, invalidates at once, then acknowledges the reward on the server and shows a celebration or
 * a toast. When the user changes or the component unmounts, the owner's signal is aborted and its
 * toasts are dismissed, so the signal is checked after an await before anything is shown.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { createElement, useCallback, useId, useLayoutEffect, useRef } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { progressionKeys, watchStatsKeys } from '@/shared/api/queries/query-keys'
import type {
  ExperienceRewardResponse,
  ProgressionStateResponse,
} from '@/shared/contracts/progression.contract'
import type { ShowCelebration } from '@/shared/session/account/daily-reward-claims'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { type ToastOptions, toast } from '@/shared/ui/toasts/toast'
import { acknowledgeReward } from './rewards-api'

const progressionToast = onDemand(() => import('./progression-toast'))

/** The viewer who is notified. Pending notifications and toasts end with the session. */
interface RewardNoticeOwner {
  userId: string
  signal: AbortSignal
  /**
   * The toasts still open. An id leaves the set when its toast closes.
   */
  toastIds: Set<string>
}

/**
 * Returns a handler for rewards that arrive within other responses. It invalidates what the reward has changed and
 * notifies the viewer, unless another tab has done so.
 */
export function useProgressionRewards(presentDailyReward?: ShowCelebration) {
  const { user } = useAuthSession()
  const queryClient = useQueryClient()
  // Constant for one hook instance, so repeated failures share one toast id.
  const failureToastId = `experience-notification-error:${useId()}`
  const owner = useRef<RewardNoticeOwner>(null)
  // Read when a reward arrives, so a new username or callback neither changes the handler's
  // identity nor ends the owner's pending work.
  const latest = useRef({ username: user?.username, presentDailyReward })
  const userId = user?.id

  // Has no dependency list on purpose: it must run after every render to keep the ref current.
  useLayoutEffect(() => {
    latest.current = { username: user?.username, presentDailyReward }
  })
  useLayoutEffect(() => {
    if (!userId) return
    // Preloaded, because a reward may come hours later, when a new release has removed this chunk from the server.
    progressionToast.loadWhenIdle()
    const controller = new AbortController()
    const toastIds = new Set<string>()
    owner.current = { userId, signal: controller.signal, toastIds }
    return () => {
      // Cleared first, so that a handler called from now on finds no owner and does nothing.
      owner.current = null
      controller.abort()
      // Dismissing may delete the id from this same set, which a Set allows during iteration.
      for (const id of toastIds) toast.dismiss(id)
    }
  }, [userId])

  return useCallback(
    (reward: ExperienceRewardResponse, state?: ProgressionStateResponse) => {
      const own = owner.current
      if (!own) return
      const { username, presentDailyReward: present } = latest.current
      invalidateProgress(queryClient, own.userId, username)
      notify(own, reward, state, present).catch((error: unknown) => {
        // After the session has ended, a rejection is the expected result of the abort and isn't
        // reported.
        if (own.signal.aborted) return
        console.error('Experience notification failed', errorName(error))
        const text = 'Опыт сохранён. Не удалось обновить уведомление.'
        toast.error(text, ownedToast(own, failureToastId))
      })
    },
    [queryClient, failureToastId],
  )
}

function invalidateProgress(
  queryClient: QueryClient,
  userId: string,
  username: string | null | undefined,
): void {
  const invalidate = (queryKey: readonly unknown[]) =>
    void invalidateQueries(queryClient, { queryKey })
  invalidate(progressionKeys.history(userId))
  // The history is keyed by user id and needs no username, but the other two queries can't be
  // addressed without one.
  if (!username) return
  invalidate(watchStatsKeys.user(username))
  invalidate(progressionKeys.profile(username, ['authenticated', userId]))
}

async function notify(
  own: RewardNoticeOwner,
  reward: ExperienceRewardResponse,
  state: ProgressionStateResponse | undefined,
  presentDailyReward: ShowCelebration | undefined,
): Promise<void> {
  const { signal } = own
  const { claimed } = await acknowledgeReward(reward.id, { signal })
  if (!claimed) return
  signal.throwIfAborted()
  // The celebration needs the full state. Without it, or without a presenter, a daily reward gets
  // the ordinary toast.
  if (reward.kind === 'daily_login' && state && presentDailyReward) {
    await presentDailyReward(reward, state, signal)
    return
  }
  const { ProgressionToast, progressionToastMs } = await progressionToast.load()
  signal.throwIfAborted()
  const current = state?.progression ?? reward.progression
  // The streak comes from the same source as the progression above, so the toast doesn't mix two
  // moments.
  const streak = state ? state.daily.streak : reward.streak
  const content = createElement(ProgressionToast, { reward, current, streak })
  const id = `experience-${reward.id}`
  toast.custom(content, { ...ownedToast(own, id), duration: progressionToastMs })
}

/** Dismissed when the owner's session ends. */
function ownedToast({ toastIds }: RewardNoticeOwner, id: string): ToastOptions {
  toastIds.add(id)
  const remove = () => toastIds.delete(id)
  return { id, onDismiss: remove, onAutoClose: remove }
}
