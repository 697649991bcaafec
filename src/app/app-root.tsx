import { useEffect } from 'react'
import { BrowserRouter } from 'react-router'
import { AppLayout } from './layout/app-layout'
import { AppProviders } from './providers'

/** The application in a browser. */
export function AppRoot() {
  useEffect(() => {
    // Journeys begin when the page answers to keys and clicks.
    document.documentElement.dataset['ready'] = ''
  }, [])
  return (
    <BrowserRouter useTransitions={false}>
      <AppProviders>
        <AppLayout />
      </AppProviders>
    </BrowserRouter>
  )
}
