import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** `available` is false for anyone but administrators. */
export function useAdminAccess() {
  const auth = useAuthSession()
  return { auth, viewer: sessionScopeKey(auth), available: auth.user?.is_admin === true }
}
