import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { keepScrollPosition } from './scroll-restoration'
import { useNewPage } from './use-new-page'

/** A new page starts at its top. Back navigation and reloads restore the scroll position. */
export function ScrollToTop() {
  const { hash, key } = useLocation()
  const navigation = useNavigationType()
  useLayoutEffect(() => {
    // History entries of plain hash links have no key of their own: the browser scrolls for them.
    const isReturn = navigation === 'POP' && key !== 'default'
    return keepScrollPosition(key, isReturn)
  }, [key, navigation])
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}
