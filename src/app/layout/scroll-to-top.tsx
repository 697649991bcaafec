import { useLocation } from 'react-router'
import { useNewPage } from './use-new-page'

/** A new page begins at its top; a hash leads to its own place, which the browser finds. */
export function ScrollToTop() {
  const { hash } = useLocation()
  useNewPage(() => {
    if (hash === '') window.scrollTo({ top: 0, left: 0, behavior: 'instant' })
  })
  return null
}
