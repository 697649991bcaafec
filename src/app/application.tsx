/*
 * Puts the application together: the layout and the update notice inside the shared providers, the
 * native bridge and the live update trigger beside them.
 */
import type { QueryClient } from '@tanstack/react-query'
import { queryClient } from '@/shared/api/queries/query-client'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { AppLayout } from './layout/app-layout'
import { NativeBridge } from './native/native-bridge'
import { AppProviders } from './providers'
import { ApkUpdateNoticeSlot } from './updates/apk-update-notice-slot'
import { LiveUpdateTrigger } from './updates/live-update-trigger'

/**
 * The import starts when this is called, not when the application loads.
 */
const loadDailyRewards = async () =>
  (await loadScript(() => import('@/progression/rewards/daily-rewards'))).dailyRewards

/** The application without its router: the browser and server rendering each bring their own. */
export function Application({ client = queryClient }: { client?: QueryClient }) {
  // The boundary holds only the update notice, so an error while rendering it leaves the layout
  // standing.
  return (
    <>
      <NativeBridge />
      <LiveUpdateTrigger />
      <AppProviders client={client} loadDailyRewards={loadDailyRewards}>
        <AppLayout />
        <ErrorBoundary>
          <ApkUpdateNoticeSlot />
        </ErrorBoundary>
      </AppProviders>
    </>
  )
}
