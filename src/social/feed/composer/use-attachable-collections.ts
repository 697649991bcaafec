/*
 * Queries the collections that can be attached to a post, with a cache key built from the session,
 * so viewers with different scopes don't share a result.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { customListKeys } from '@/shared/api/query-keys'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { fetchAttachableCollections } from '../posts/posts-api'

export function useAttachableCollections() {
  const session = useAuthSession()
  // Without a user, skipToken keeps the query from running.
  return useQuery({
    queryKey: customListKeys.postAttachments(sessionScopeKey(session)),
    queryFn: session.user ? ({ signal }) => fetchAttachableCollections({ signal }) : skipToken,
  })
}
