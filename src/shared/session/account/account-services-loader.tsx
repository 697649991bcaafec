/*
 * Waits for a signed-in user, then loads the background services and the daily rewards together
 * and renders them for that user. A failed load is logged and reported in a toast, and nothing is
 * rendered.
 */
import { useState } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { onDemand, useLoaded } from '@/shared/ui/on-demand/on-demand'
import { toast } from '@/shared/ui/toasts/toast'
import { useAuthSession } from '../use-auth-session'
import type { DailyRewards } from './daily-reward-claims'

export type LoadDailyRewards = () => Promise<DailyRewards>

/** Lazily loads the background services, which guests don't need. */
export function AccountServicesLoader(props: { loadDailyRewards?: LoadDailyRewards | undefined }) {
  const { loadDailyRewards } = props
  const userId = useAuthSession().user?.id
  // Created once per mount, so a `loadDailyRewards` passed later is ignored.
  const [services] = useState(() =>
    onDemand(async () => {
      // Without a loader the rewards are undefined. If either load fails, neither result is used.
      const [{ default: Bridges }, dailyRewards] = await Promise.all([
        loadScript(() => import('./account-bridges')),
        loadDailyRewards?.(),
      ])
      return { Bridges, dailyRewards }
    }),
  )
  const loaded = useLoaded(services, userId !== undefined, (error) => {
    console.error('Account services failed to load', errorName(error))
    toast.error('Не удалось подключить уведомления и награды. Обновите страницу.')
  })
  if (!loaded || userId === undefined) return null
  const { Bridges, dailyRewards } = loaded
  // The key remounts the services when the user changes, so that no state carries over.
  return <Bridges key={userId} userId={userId} dailyRewards={dailyRewards} />
}
