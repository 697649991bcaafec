import { matchPath, useLocation } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { importWhenIdle, LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

const quickMessages = onDemand(
  importWhenIdle(() => import('@/social/messaging/quick-messages/floating-messages-widget')),
)

/**
 * A signed-in viewer's conversations over the page. The footer leaves them their room from the start.
 * A game has buttons of its own in that corner.
 */
export function QuickMessagesSlot() {
  const { status } = useAuthSession()
  const { pathname } = useLocation()
  if (status !== 'authenticated' || matchPath('/games/:gameId', pathname)) return null
  return (
    <ErrorBoundary>
      <LazyPart code={quickMessages} fallback={<div data-floating-messages="" />}>
        {({ FloatingMessagesWidget }) => <FloatingMessagesWidget />}
      </LazyPart>
    </ErrorBoundary>
  )
}
