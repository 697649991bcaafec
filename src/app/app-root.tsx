import { useEffect, useState } from 'react'
import { BrowserRouter } from 'react-router'
import { Application } from './application'
import { showFocused } from './layout/show-focused'

/** The application in a browser. */
export function AppRoot() {
  useEffect(showFocused, [])
  const [address] = useState(() => location.href)
  useEffect(() => {
    // While the server's page is being taken over, the router doesn't hear yet that one goes back.
    if (location.href !== address) dispatchEvent(new PopStateEvent('popstate'))
  }, [address])
  return (
    // A page that has yet to load shows so at once; the old one doesn't stay in its place.
    <BrowserRouter useTransitions={false}>
      <Application />
    </BrowserRouter>
  )
}
