import { queryOptions, skipToken, useQuery } from '@tanstack/react-query'
import { socialKeys } from '@/shared/api/query-keys'
import { fetchPublicProfile } from '@/shared/identity/profile-api'
import { type AuthSessionState, knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

function publicProfileQuery(session: AuthSessionState, username: string) {
  return queryOptions({
    queryKey: socialKeys.publicProfile(username, sessionScopeKey(session)),
    queryFn: knowsViewer(session)
      ? ({ signal }) => fetchPublicProfile(username, { signal })
      : skipToken,
  })
}

/** Somebody's profile as the viewer may see it. */
export function usePublicProfile(username: string) {
  return useQuery(publicProfileQuery(useAuthSession(), username))
}
