import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import {
  type ReactNode,
  startTransition,
  useContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react'
import { PageEnvironmentContext } from '@/shared/schedule/episode-environment'
import { createAuthSession } from './auth-session'
import { SessionErrorPrompt } from './session-error-prompt'
import type { AuthSessionState } from './session-scope'
import { AuthSessionContext } from './use-auth-session'

const sessions = new WeakMap<QueryClient, ReturnType<typeof createAuthSession>>()

/** The one session of all that reads through this cache. */
export function getAuthSession(queryClient: QueryClient) {
  const session = sessions.get(queryClient) ?? createAuthSession(queryClient)
  sessions.set(queryClient, session)
  return session
}

const unanswered: AuthSessionState = { status: 'loading', user: null }

export function AuthSessionProvider({ children }: { children: ReactNode }) {
  const session = getAuthSession(useQueryClient())
  useEffect(session.start, [])
  const latest = useSyncExternalStore(session.subscribe, session.getState, session.getState)
  // The first answer often comes while React still takes over the server's page. Drawn at once, it would make React do
  // all the rest of that in one go. Other pages have nothing to take over, and no reason to wait.
  const isPageDrawn = useContext(PageEnvironmentContext) !== null
  const [isAnswered, setAnswered] = useState(!isPageDrawn)
  const hasAnswer = latest.status !== 'loading'
  useEffect(() => {
    if (hasAnswer) startTransition(() => setAnswered(true))
  }, [hasAnswer])
  const state = isAnswered ? latest : unanswered
  const value = useMemo(() => ({ ...state, ...session.operations }), [state, session])
  return (
    <AuthSessionContext value={value}>
      {children}
      {state.status === 'error' && <SessionErrorPrompt onRetry={session.retry} />}
    </AuthSessionContext>
  )
}
