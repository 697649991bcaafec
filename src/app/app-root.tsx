import { useEffect } from 'react'
import { BrowserRouter } from 'react-router'
import { Application } from './application'
import { showFocused } from './layout/show-focused'

/** The application in a browser. */
export function AppRoot() {
  useEffect(showFocused, [])
  return (
    // A page that has yet to load shows so at once; the old one doesn't stay in its place.
    <BrowserRouter useTransitions={false}>
      <Application />
    </BrowserRouter>
  )
}
