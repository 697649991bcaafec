import { useAuthSession } from '@/shared/session/use-auth-session'
import { atRest, onDemand, Part } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

const quickMessages = onDemand(
  atRest(() => import('@/social/messaging/quick-messages/floating-messages-widget')),
)

/** A signed-in viewer's conversations over the page. The footer leaves them their room from the start. */
export function QuickMessagesSlot() {
  const { status } = useAuthSession()
  if (status !== 'authenticated') return null
  return (
    <SlotBoundary>
      <Part code={quickMessages} place={<div data-floating-messages="" />}>
        {({ FloatingMessagesWidget }) => <FloatingMessagesWidget />}
      </Part>
    </SlotBoundary>
  )
}
