/*
 * Puts the current page into one of three layouts, chosen by its pathname, and surrounds it with
 * what the whole site needs. The effects for the head, scrolling and announcements stand beside
 * the layout, so they stay mounted when its kind changes. The page itself is inside the profile
 * gate, the layout and an error boundary. Header, footer and promo dialog have boundaries of their
 * own, which keep their errors away from the page.
 */
import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { PendingTelegramLoginGuard } from '@/shared/session/sign-in/pending-telegram-login-guard'
import { isTelegramMiniApp } from '@/shared/session/telegram-mini-app'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { useIgnoreSecondClick } from '@/shared/ui/hooks/use-ignore-second-click'
import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { SiteHeader } from '../header/site-header'
import { RouteAnnouncer } from '../navigation/route-announcer'
import { ScrollToTop } from '../navigation/scroll-to-top'
import type { LayoutKind } from '../routes/app-route'
import { AppRoutes } from '../routes/app-routes'
import { SeoRouteEffect } from '../seo/seo-route-effect'
import { SocialPromoDialog } from '../social-promo/social-promo-dialog'
import { AnalyticsExclusionBoundary } from './analytics-exclusion-boundary'
import { layoutKindFor } from './layout-kind'
import { ProfileCompletionGate } from './profile-completion-gate'
import { QuickMessagesSlot } from './quick-messages-slot'
import { RouteErrorBoundary } from './route-error-boundary'
import { SiteFooter } from './site-footer'

interface LayoutProps {
  children: ReactNode
}

/**
 * The type demands a layout for every kind, so a new `LayoutKind` doesn't compile until it has an
 * entry here.
 */
const layouts: Readonly<Record<LayoutKind, (props: LayoutProps) => ReactNode>> = {
  bare: BareLayout,
  fullscreen: FullscreenLayout,
  default: DefaultLayout,
}

/** The current page with its header, footer and overlays. */
export function AppLayout() {
  // The key differs for each navigation, even to the same pathname. As `resetKey` it ties the
  // route's error boundary to the visit and not just to the address.
  const { pathname, key } = useLocation()
  const kind = layoutKindFor(pathname)
  // These are fixed components, so moving between pages of the same kind keeps the layout and its
  // header mounted. Another kind mounts a new one, and the header's local state starts again.
  const Layout = layouts[kind]
  useIgnoreSecondClick(pathname)
  return (
    <AnalyticsExclusionBoundary>
      <SeoRouteEffect />
      <PendingTelegramLoginGuard />
      <ScrollToTop />
      <RouteAnnouncer />
      <ProfileCompletionGate>
        <Layout>
          <RouteErrorBoundary resetKey={key}>
            <AppRoutes />
          </RouteErrorBoundary>
        </Layout>
      </ProfileCompletionGate>
      {kind === 'default' && !isTelegramMiniApp() && (
        <ErrorBoundary>
          <SiteFooter />
        </ErrorBoundary>
      )}
      <ErrorBoundary>
        <SocialPromoDialog />
      </ErrorBoundary>
    </AnalyticsExclusionBoundary>
  )
}

/** The page counts as a dialog: dialogs that open by themselves stay in the dialog queue until the viewer leaves it. */
function BareLayout({ children }: LayoutProps) {
  // Holds for as long as the layout is mounted, since the argument doesn't change.
  usePauseDialogQueue(true)
  return children
}

/**
 * Grows with its content, so the document scrolls. The footer isn't part of it: `AppLayout` places
 * it after the layout, outside the profile gate.
 */
export function DefaultLayout({ children }: LayoutProps) {
  return (
    <div className="min-h-screen bg-background">
      <HeaderSlot />
      {children}
      <QuickMessagesSlot />
    </div>
  )
}

/** As high as the screen: its pages have scroll containers of their own. The header covers the top safe area. */
function FullscreenLayout({ children }: LayoutProps) {
  // `min-h-0` lets the content area become smaller than its content. Without it the area would
  // grow past the fixed height and be cut off, and the containers inside would have nothing to
  // scroll.
  return (
    <div className="flex h-[calc(100dvh-var(--app-safe-bottom))] flex-col overflow-hidden">
      <HeaderSlot />
      <div className="flex min-h-0 flex-1 flex-col">{children}</div>
    </div>
  )
}

/**
 * Shared by the two layouts that have a header. An error in it is caught here, and the page below
 * stays usable.
 */
function HeaderSlot() {
  return (
    <ErrorBoundary>
      <SiteHeader />
    </ErrorBoundary>
  )
}
