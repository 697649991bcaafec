import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect } from 'react'
import {
  AccountServicesLoader,
  type LoadDailyRewards,
} from '@/shared/session/account/account-services-loader'
import { PresenceHeartbeat } from '@/shared/session/account/presence-heartbeat'
import { AuthSessionProvider } from '@/shared/session/auth-session-provider'
import { queryClient } from '@/shared/session/query-client'
import { keepKeyboardPlace } from '@/shared/ui/keyboard-place'
import { ThemeProvider } from '@/shared/ui/theme/theme-provider'
import { Toaster } from '@/shared/ui/toaster'

const beside = (side: string) => `calc(var(--app-safe-${side}) + 16px)`
const toastOffset = { top: beside('top'), right: beside('right'), bottom: beside('bottom') }

interface AppProvidersProps {
  client?: QueryClient
  loadDailyRewards?: LoadDailyRewards
  children: ReactNode
}

/** What every page of the site stands in. It needs a router around it. */
export function AppProviders(props: AppProvidersProps) {
  const { client = queryClient, loadDailyRewards, children } = props
  useEffect(keepKeyboardPlace, [])
  return (
    <QueryClientProvider client={client}>
      <ThemeProvider>
        <Toaster offset={toastOffset} mobileOffset={{ ...toastOffset, left: beside('left') }} />
        <AuthSessionProvider>
          <PresenceHeartbeat />
          <AccountServicesLoader loadDailyRewards={loadDailyRewards} />
          {children}
        </AuthSessionProvider>
      </ThemeProvider>
    </QueryClientProvider>
  )
}
