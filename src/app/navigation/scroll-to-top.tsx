import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { keepScrollPosition } from './scroll-restoration'
import { useNewPage } from './use-new-page'

/** A new page begins at its top, and the way back leads to what one has read, also when the page is loaded anew. */
export function ScrollToTop() {
  const { hash, key } = useLocation()
  const navigation = useNavigationType()
  useLayoutEffect(() => {
    // The entry of a plain anchor has no key: where it leads is the browser's own matter.
    const isReturn = navigation === 'POP' && key !== 'default'
    return keepScrollPosition(key, isReturn)
  }, [key, navigation])
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}
