import { useState } from 'react'
import { useLocation } from 'react-router'
import { matchRoute } from '../routes/route-table'
import { focusPageHeading } from './focus-page-heading'
import { useNewPage } from './use-new-page'

/** Moves focus to the new page's heading, or announces the page's title to screen readers where focus stays. */
export function RouteAnnouncer() {
  const { pathname } = useLocation()
  const [title, announce] = useState('')
  useNewPage(() => {
    announce('')
    return focusPageHeading((heading) => {
      // The document's title may still be the previous page's when the page sets it from its own data.
      const { writesOwnHead } = matchRoute(pathname).route
      announce(writesOwnHead ? heading.textContent : document.title)
    })
  })
  return (
    <p aria-live="polite" className="sr-only">
      {title}
    </p>
  )
}
