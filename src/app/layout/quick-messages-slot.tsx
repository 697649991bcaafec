import { matchPath, useLocation } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { importWhenIdle, LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

const quickMessages = onDemand(
  importWhenIdle(() => import('@/social/messaging/quick-messages/floating-messages-widget')),
)

/**
 * The floating messages widget for signed-in viewers, except on game pages, which have buttons in that corner. The
 * placeholder makes the footer reserve space for it.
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
