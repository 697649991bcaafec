import { useEffect } from 'react'
import { BrowserRouter } from 'react-router'
import { Application } from './application'
import { showFocused } from './layout/show-focused'
import { preloadPages } from './routes/preload-pages'

/** The application in a browser. */
export function AppRoot() {
  useEffect(preloadPages, [])
  useEffect(showFocused, [])
  return (
    // A page that has yet to load shows so at once; the old one doesn't stay in its place.
    <BrowserRouter useTransitions={false}>
      <Application />
    </BrowserRouter>
  )
}
