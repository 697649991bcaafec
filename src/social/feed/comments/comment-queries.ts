import { socialKeys } from '@/shared/api/query-keys'
import { knowsViewer, sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useCursorPages } from '../cursor-pages'
import { fetchCommentReplies, fetchPostComments } from './comments-api'

export function usePostComments(postId: string) {
  const session = useAuthSession()
  return useCursorPages({
    queryKey: socialKeys.postComments(postId, sessionScopeKey(session)),
    enabled: knowsViewer(session),
    loadPage: (cursor, signal) => fetchPostComments(postId, cursor, { signal }),
  })
}

/** The thread of a root comment. */
export function useCommentReplies(postId: string, commentId: string) {
  const session = useAuthSession()
  return useCursorPages({
    queryKey: socialKeys.postReplies(postId, commentId, sessionScopeKey(session)),
    enabled: knowsViewer(session),
    loadPage: (cursor, signal) => fetchCommentReplies(postId, commentId, cursor, { signal }),
  })
}
