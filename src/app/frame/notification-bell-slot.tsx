import { lazy, Suspense } from 'react'
import { whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

/** It loads once the page has come to rest. */
const NotificationBell = lazy(async () => {
  await new Promise<void>(whenIdle)
  const { NotificationBell } = await import('@/social/notifications/notification-bell')
  return { default: NotificationBell }
})

/** The bell's place in the header of a signed-in viewer. It is as wide without the bell. */
export function NotificationBellSlot() {
  return (
    <div className="size-10 sm:size-11">
      <SlotBoundary>
        <Suspense>
          <NotificationBell />
        </Suspense>
      </SlotBoundary>
    </div>
  )
}
