import { useEffect, useRef } from 'react'
import { useLocation } from 'react-router'

/** A new page begins at its top. An address with a hash names its own place, which the browser finds. */
export function ScrollToTop() {
  const { pathname, hash } = useLocation()
  const shown = useRef(pathname)
  useEffect(() => {
    if (shown.current === pathname) return
    shown.current = pathname
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  }, [pathname, hash])
  return null
}
