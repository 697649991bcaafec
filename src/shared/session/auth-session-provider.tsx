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

/** There is one session for each query client. */
export function getAuthSession(queryClient: QueryClient) {
  const session = sessions.get(queryClient) ?? createAuthSession(queryClient)
  sessions.set(queryClient, session)
  return session
}

const loading: AuthSessionState = { status: 'loading', user: null }

export function AuthSessionProvider({ children }: { children: ReactNode }) {
  const session = getAuthSession(useQueryClient())
  useEffect(session.start, [])
  const latest = useSyncExternalStore(session.subscribe, session.getState, session.getState)
  // The first session check often ends during hydration. Rendering it at once would force React to hydrate the rest of the
  // page in one blocking task, so it waits for a transition.
  const isServerRendered = useContext(PageEnvironmentContext) !== null
  const [isReady, setReady] = useState(!isServerRendered)
  const isChecked = latest.status !== 'loading'
  useEffect(() => {
    if (isChecked) startTransition(() => setReady(true))
  }, [isChecked])
  const state = isReady ? latest : loading
  const value = useMemo(() => ({ ...state, ...session.operations }), [state, session])
  return (
    <AuthSessionContext value={value}>
      {children}
      {state.status === 'error' && <SessionErrorPrompt onRetry={session.retry} />}
    </AuthSessionContext>
  )
}
