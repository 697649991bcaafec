/*
 * Renders the panel that the header's toggle opens on narrow screens. Whether it is open is
 * decided by `SiteHeader`, which passes the state, a way to close it and a reference to the
 * toggle. Links and the Escape key both end in `close`.
 */
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { CoinBalanceLink } from './coin-balance-link'
import { HeaderSearch } from './header-search'
import { NavigationSectionsList } from './navigation-sections-list'
import { ThemeMenuItem } from './theme-controls'

interface SectionsPanelProps {
  id: string
  isOpen: boolean
  close: () => void
  /**
   * The button that opens the panel. It gets the focus back when Escape closes the panel.
   */
  toggle: RefObject<HTMLElement | null>
  user: AccountProfileResponse | null
}

/**
 * The navigation menu on narrow screens, with the controls that don't fit into a phone's header. Rendered even while
 * closed, for search engines to find its links.
 */
export function MobileMenu({ id, isOpen, close, toggle, user }: SectionsPanelProps) {
  const menu = useRef<HTMLElement>(null)
  // Below this width the header hides its own search, so the panel brings one, mounted only while
  // open.
  const isSearchInHeader = useMediaQuery('(min-width: 40rem)')
  useEscape(isOpen, () => {
    // The focus has to move before the panel is hidden, or it would be lost with the focused
    // element. A focus outside the panel stays where it is.
    if (menu.current?.contains(document.activeElement)) toggle.current?.focus()
    close()
  })
  return (
    <nav
      ref={menu}
      id={id}
      aria-label="Разделы Vantik"
      hidden={!isOpen}
      className="site-panel lg:hidden"
    >
      {isOpen && !isSearchInHeader && <HeaderSearch />}
      {user && (
        <div className="-ml-1 sm:hidden">
          <CoinBalanceLink balance={user.coin_balance} onNavigate={close} />
        </div>
      )}
      <NavigationSectionsList presentation="navigation" onNavigate={close} />
      <ThemeMenuItem />
    </nav>
  )
}

/** Ignores the Escape key when an overlay above has handled it. */
function useEscape(active: boolean, onEscape: () => void): void {
  // An effect event sees the `onEscape` of the latest render, so the listener needn't be attached
  // again when that function changes.
  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.defaultPrevented) return
    // Marks the key as handled, so that listeners with the same check as above leave it alone.
    event.preventDefault()
    onEscape()
  })
  useEffect(() => {
    // A closed panel has no listener and leaves Escape to others.
    if (!active) return
    const listener = (event: KeyboardEvent) => handleKey(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [active])
}
