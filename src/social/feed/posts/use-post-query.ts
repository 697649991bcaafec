/*
 * Loads one post under a key of its id and the session's scope, so viewers don't share a cached
 * copy. `skipToken` holds the request back until `knowsViewer` accepts the session.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { socialKeys } from '@/shared/api/query-keys'
import { knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { fetchPost } from './posts-api'

export function usePostQuery(postId: string, enabled = true) {
  const session = useAuthSession()
  return useQuery({
    queryKey: socialKeys.post(postId, sessionScopeKey(session)),
    enabled,
    queryFn: knowsViewer(session) ? ({ signal }) => fetchPost(postId, { signal }) : skipToken,
  })
}
