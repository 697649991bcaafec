/*
 * Loads the notification bell separately from the header and keeps its errors from reaching the
 * header.
 */
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { importWhenIdle, LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

/**
 * Created once for the module, so a slot that is mounted again uses the same loader.
 */
const bell = onDemand(importWhenIdle(() => import('@/social/notifications/notification-bell')))

/** Reserves the bell's space in the header while it loads. */
export function NotificationBellSlot() {
  return (
    <div className="size-10 sm:size-11">
      <ErrorBoundary>
        <LazyPart code={bell}>{({ NotificationBell }) => <NotificationBell />}</LazyPart>
      </ErrorBoundary>
    </div>
  )
}
