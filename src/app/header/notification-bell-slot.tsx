import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { importWhenIdle, LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

const bell = onDemand(importWhenIdle(() => import('@/social/notifications/notification-bell')))

/** The bell's place in the header of a signed-in viewer. It is as wide without the bell. */
export function NotificationBellSlot() {
  return (
    <div className="size-10 sm:size-11">
      <ErrorBoundary>
        <LazyPart code={bell}>{({ NotificationBell }) => <NotificationBell />}</LazyPart>
      </ErrorBoundary>
    </div>
  )
}
