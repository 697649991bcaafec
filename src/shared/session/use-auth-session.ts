/*
 * Shares the viewer's session, its state merged with its operations, through a React context.
 */
import { createContext, useContext } from 'react'
import type { AuthSessionOperations } from './auth-session'
import type { AuthSessionState } from './session-scope'

export type AuthSession = AuthSessionState & AuthSessionOperations

export const AuthSessionContext = createContext<AuthSession | null>(null)

/** The session and its operations, which never change their identity. */
export function useAuthSession(): AuthSession {
  const session = useContext(AuthSessionContext)
  // The context defaults to null, so a missing provider fails here with a clear message.
  if (!session) throw new Error('useAuthSession must be used within AuthSessionProvider')
  return session
}
