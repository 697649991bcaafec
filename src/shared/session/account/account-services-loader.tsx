import { type ComponentType, useEffect, useState } from 'react'
import { errorName } from '@/shared/api/errors'
import { toast } from '@/shared/ui/toast'
import { useAuthSession } from '../use-auth-session'
import type { AccountBridgesProps } from './account-bridges'
import type { DailyRewards } from './daily-rewards'

interface AccountServices extends AccountBridgesProps {
  Bridges: ComponentType<AccountBridgesProps>
}

export type LoadDailyRewards = () => Promise<DailyRewards>

/** Guests never load what only a signed-in viewer needs. */
export function AccountServicesLoader(props: { loadDailyRewards?: LoadDailyRewards | undefined }) {
  const { loadDailyRewards } = props
  const userId = useAuthSession().user?.id
  const [services, setServices] = useState<AccountServices>()

  useEffect(() => {
    if (!userId) return
    let left = false
    Promise.all([import('./account-bridges'), loadDailyRewards?.()]).then(
      ([{ default: Bridges }, dailyRewards]) => {
        if (!left) setServices({ userId, dailyRewards, Bridges })
      },
      (error: unknown) => {
        if (left) return
        console.error('Account services failed to load', errorName(error))
        toast.error('Не удалось подключить уведомления и награды. Обновите страницу.')
      },
    )
    return () => {
      left = true
    }
  }, [userId, loadDailyRewards])

  if (!services || services.userId !== userId) return null
  const { Bridges, dailyRewards } = services
  return <Bridges key={userId} userId={userId} dailyRewards={dailyRewards} />
}
