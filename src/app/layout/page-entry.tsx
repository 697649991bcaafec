import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLocation, useNavigationType } from 'react-router'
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
      {spoken === pathname && <DocumentTitle key={pathname} />}
    </p>
  )
}

/** The title as it is once the page, which may write its own, has come. */
function DocumentTitle() {
  const [title] = useState(() => document.title)
  return title
}
