import { createContext, useContext } from 'react'
import type { AuthSessionOperations, CheckedSessionState } from './auth-session'

export type AuthSession = CheckedSessionState & AuthSessionOperations

export const AuthSessionContext = createContext<AuthSession | null>(null)

/** Who the viewer is, and what changes it. The operations stay the same for the life of the page. */
export function useAuthSession(): AuthSession {
  const session = useContext(AuthSessionContext)
  if (!session) throw new Error('useAuthSession must be used within AuthSessionProvider')
  return session
}
