import { QueryClientProvider } from '@tanstack/react-query'
import { useEffect } from 'react'
import { BrowserRouter } from 'react-router'
import { AuthSessionProvider } from '@/shared/session/auth-session-provider'
import { queryClient } from '@/shared/session/query-client'
import { AppLayout } from './layout/app-layout'

/** The application in a browser. */
export function AppRoot() {
  useEffect(() => {
    // Journeys begin when the page answers to keys and clicks.
    document.documentElement.dataset['ready'] = ''
  }, [])
  return (
    <BrowserRouter useTransitions={false}>
      <QueryClientProvider client={queryClient}>
        <AuthSessionProvider>
          <AppLayout />
        </AuthSessionProvider>
      </QueryClientProvider>
    </BrowserRouter>
  )
}
