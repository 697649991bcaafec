import { useState } from 'react'
import { useLocation } from 'react-router'
import { matchRoute } from '../routes/route-table'
import { focusPageHeading } from './focus-page-heading'
import { useNewPage } from './use-new-page'

/** Takes somebody who has followed a link to the heading of the new page, or says its title where the focus stays. */
export function RouteAnnouncer() {
  const { pathname } = useLocation()
  const [title, say] = useState('')
  useNewPage(() => {
    say('')
    return focusPageHeading((heading) => {
      // Pages that write their own head may still wait for what it says.
      const { writesOwnHead } = matchRoute(pathname).route
      say(writesOwnHead ? heading.textContent : document.title)
    })
  })
  return (
    <p aria-live="polite" className="sr-only">
      {title}
    </p>
  )
}
