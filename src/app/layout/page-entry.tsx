import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { matchRoute } from '../routes/route-table'
import { enterPage } from './enter-page'

/** Takes somebody who has followed a link to the heading of the new page, or says its title where the focus stays. */
export function PageEntry() {
  const { pathname } = useLocation()
  const navigation = useNavigationType()
  const shown = useRef(pathname)
  const [spoken, speak] = useState<string | null>(null)
  const isReturn = useEffectEvent(() => navigation === 'POP')
  useEffect(() => {
    if (shown.current === pathname) return
    shown.current = pathname
    if (isReturn()) return
    return enterPage(() => speak(pathname))
  }, [pathname])
  return (
    <p aria-live="polite" className="sr-only">
      {spoken === pathname && <SpokenTitle key={pathname} pathname={pathname} />}
    </p>
  )
}

/** It stays as it was said, whatever the page writes later. */
function SpokenTitle({ pathname }: { pathname: string }) {
  const [title] = useState(() => titleOf(pathname))
  return title
}

/** Pages that write their own head may still wait for what it says; their heading is there. */
function titleOf(pathname: string): string | null | undefined {
  const { writesOwnHead } = matchRoute(pathname).route
  return writesOwnHead ? document.querySelector('h1')?.textContent : document.title
}
