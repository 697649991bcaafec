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
  toggle: RefObject<HTMLElement | null>
  user: AccountProfileResponse | null
}

/**
 * The sections of the site where there is no room for their menu, and on phones whatever left the bar.
 * It is in every page's markup, where search engines find its links.
 */
export function MobileMenu({ id, isOpen, close, toggle, user }: SectionsPanelProps) {
  const panel = useRef<HTMLElement>(null)
  const hasSearchInBar = useMediaQuery('(min-width: 40rem)')
  useEscape(isOpen, () => {
    if (panel.current?.contains(document.activeElement)) toggle.current?.focus()
    close()
  })
  return (
    <nav
      ref={panel}
      id={id}
      aria-label="Разделы Vantik"
      hidden={!isOpen}
      className="site-panel lg:hidden"
    >
      {isOpen && !hasSearchInBar && <HeaderSearch />}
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

/** Takes the Escape key while it is active, unless something that lies above has taken it. */
function useEscape(active: boolean, act: () => void): void {
  const press = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.defaultPrevented) return
    event.preventDefault()
    act()
  })
  useEffect(() => {
    if (!active) return
    const listener = (event: KeyboardEvent) => press(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [active])
}
