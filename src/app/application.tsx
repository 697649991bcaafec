import type { QueryClient } from '@tanstack/react-query'
import { queryClient } from '@/shared/session/query-client'
import { AppLayout } from './layout/app-layout'
import { SlotBoundary } from './layout/slot-boundary'
import { NativeBridge } from './native/native-bridge'
import { AppProviders } from './providers'
import { ApkUpdateNoticeSlot } from './updates/apk-update-notice-slot'
import { LiveUpdateTrigger } from './updates/live-update-trigger'

/** The application inside a router: the browser's, or the one of an address that the server draws. */
export function Application({ client = queryClient }: { client?: QueryClient }) {
  return (
    <>
      <NativeBridge />
      <LiveUpdateTrigger />
      <AppProviders client={client}>
        <AppLayout />
        <SlotBoundary>
          <ApkUpdateNoticeSlot />
        </SlotBoundary>
      </AppProviders>
    </>
  )
}
