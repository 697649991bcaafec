/*
 * Nests the providers that the whole app shares. The query client is outermost, then the theme,
 * then the session, so the session's components and the pages have all three around them, while
 * the toaster has no session.
 */
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect } from 'react'
import { queryClient } from '@/shared/api/queries/query-client'
import {
  AccountServicesLoader,
  type LoadDailyRewards,
} from '@/shared/session/account/account-services-loader'
import { PresenceHeartbeat } from '@/shared/session/account/presence-heartbeat'
import { AuthSessionProvider } from '@/shared/session/auth-session-provider'
import { restoreFocus } from '@/shared/ui/focus/restore-focus'
import { ThemeProvider } from '@/shared/ui/theme/theme-provider'
import { LazyToaster } from '@/shared/ui/toasts/lazy-toaster'

interface AppProvidersProps {
  client?: QueryClient
  loadDailyRewards?: LoadDailyRewards
  children: ReactNode
}

/** Must be rendered inside a router. */
export function AppProviders(props: AppProvidersProps) {
  // Without a client from the caller, all renders share the module's one query cache.
  const { client = queryClient, loadDailyRewards, children } = props
  // restoreFocus is itself the effect, so a function it returns serves as React's cleanup.
  useEffect(restoreFocus, [])
  return (
    <QueryClientProvider client={client}>
      <ThemeProvider>
        <LazyToaster />
        <AuthSessionProvider>
          <PresenceHeartbeat />
          <AccountServicesLoader loadDailyRewards={loadDailyRewards} />
          {children}
        </AuthSessionProvider>
      </ThemeProvider>
    </QueryClientProvider>
  )
}
