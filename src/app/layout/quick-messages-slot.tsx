import { lazy, Suspense } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

const FloatingMessagesWidget = lazy(async () => {
  await new Promise<void>(whenIdle)
  const { FloatingMessagesWidget } = await import(
    '@/social/messaging/quick-messages/floating-messages-widget'
  )
  return { default: FloatingMessagesWidget }
})

/** A signed-in viewer's conversations over the page. The footer leaves them their room from the start. */
export function QuickMessagesSlot() {
  const { status } = useAuthSession()
  if (status !== 'authenticated') return null
  return (
    <SlotBoundary>
      <Suspense fallback={<div data-floating-messages="" />}>
        <FloatingMessagesWidget />
      </Suspense>
    </SlotBoundary>
  )
}
