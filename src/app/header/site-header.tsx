/*
 * Builds the header: home link, sections, search, balance, theme, notifications and account. It
 * owns the open state of the mobile panel and shares it with the toggle button and `MobileMenu`.
 * Most choices by width are left to CSS classes, while the media query here serves the panel's
 * state and the compact account menu. The session decides whether the balance and the bell appear.
 */
import { Menu, X } from 'lucide-react'
import { useRef } from 'react'
import { Link, useLocation } from 'react-router'
import { AccountMenu } from '@/shared/identity/account-menu'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { Button } from '@/shared/ui/controls/button'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { useOpenUntilNavigation } from '@/shared/ui/hooks/use-open-until-navigation'
import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { CoinBalanceLink } from './coin-balance-link'
import { SectionsMenu } from './desktop-menu'
import { HeaderSearch } from './header-search'
import { MobileMenu } from './mobile-menu'
import { NotificationBellSlot } from './notification-bell-slot'
import { SiteLogo } from './site-logo'
import { ThemeButton } from './theme-controls'
import { Wordmark } from './wordmark'

/**
 * Ties the toggle's `aria-controls` to the panel's id. Both must use the same value.
 */
const panelId = 'mobile-navigation'

export function SiteHeader() {
  const { status, user } = useAuthSession()
  // While the session is loading or has failed this is null, so the parts for signed-in viewers
  // wait for a confirmed session.
  const viewer = status === 'authenticated' ? user : null
  // 64rem is 1024 pixels at a root font size of 16, and has to agree with the `lg` classes that
  // swap the dropdown for the toggle.
  const isWide = useMediaQuery('(min-width: 64rem)')
  const [isPanelOpen, setPanelOpen] = useOpenUntilNavigation(isWide ? 'wide' : 'narrow')
  // Handed to the mobile menu, which returns the focus to this button on Escape.
  const toggle = useRef<HTMLButtonElement>(null)
  // Dialogs that open by themselves wait while the panel is open, so they don't cover it.
  usePauseDialogQueue(isPanelOpen)
  return (
    <div className={`site-header shrink-0 ${analyticsExclusion}`}>
      <header>
        <div className="page bar" data-keep-clear="">
          <div className="start">
            <HomeLink />
            <nav aria-label="Основная навигация" className="max-lg:hidden">
              <SectionsMenu />
            </nav>
          </div>
          <div className="middle max-sm:hidden">
            <HeaderSearch />
          </div>
          <div className="end">
            {viewer && (
              <div className="max-sm:hidden">
                <CoinBalanceLink balance={viewer.coin_balance} />
              </div>
            )}
            <ThemeButton />
            {viewer && <NotificationBellSlot />}
            <AccountMenu compact={!isWide} />
            <Button
              ref={toggle}
              variant="ghost"
              size="icon"
              className="lg:hidden"
              aria-label={isPanelOpen ? 'Закрыть разделы' : 'Открыть разделы'}
              aria-expanded={isPanelOpen}
              aria-controls={panelId}
              onClick={() => setPanelOpen(!isPanelOpen)}
            >
              {isPanelOpen ? <X className="icon" /> : <Menu className="icon" />}
            </Button>
          </div>
        </div>
        <MobileMenu
          id={panelId}
          isOpen={isPanelOpen}
          close={() => setPanelOpen(false)}
          toggle={toggle}
          user={viewer}
        />
      </header>
    </div>
  )
}

function HomeLink() {
  const { pathname } = useLocation()
  // On the home page the site's name is the main heading. Elsewhere it is a span, because
  // `enterPage` focuses the first visible `h1` in the document, and one in the header would come
  // before the page's own.
  const Name = pathname === '/' ? 'h1' : 'span'
  return (
    <Link to="/" className="home">
      <SiteLogo alt="" sizes="(min-width: 640px) 2.75rem, 1.5rem" />
      <Name>
        <Wordmark />
      </Name>
    </Link>
  )
}
