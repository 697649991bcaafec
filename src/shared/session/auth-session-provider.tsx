import { useQueryClient } from '@tanstack/react-query'
import { type ReactNode, useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import { createAuthSession } from './auth-session'
import { SessionErrorPrompt } from './session-error-prompt'
import { AuthSessionContext } from './use-auth-session'

export function AuthSessionProvider({ children }: { children: ReactNode }) {
  const queryClient = useQueryClient()
  const [session] = useState(() => createAuthSession(queryClient))
  useEffect(session.start, [])
  const state = useSyncExternalStore(session.subscribe, session.getState, session.getState)
  const value = useMemo(() => ({ ...state, ...session.operations }), [state, session])
  return (
    <AuthSessionContext value={value}>
      {children}
      {state.status === 'error' && <SessionErrorPrompt onRetry={session.retry} />}
    </AuthSessionContext>
  )
}
