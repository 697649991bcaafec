import { atRest, onDemand, Part } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

const bell = onDemand(atRest(() => import('@/social/notifications/notification-bell')))

/** The bell's place in the header of a signed-in viewer. It is as wide without the bell. */
export function NotificationBellSlot() {
  return (
    <div className="size-10 sm:size-11">
      <SlotBoundary>
        <Part code={bell}>{({ NotificationBell }) => <NotificationBell />}</Part>
      </SlotBoundary>
    </div>
  )
}
