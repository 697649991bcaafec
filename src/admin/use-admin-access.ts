import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

/** Who looks at the panel, and whether they may ask the server for what it shows. */
export function useAdminAccess() {
  const auth = useAuthSession()
  return { auth, viewer: sessionScopeKey(auth), available: auth.user?.is_admin === true }
}
