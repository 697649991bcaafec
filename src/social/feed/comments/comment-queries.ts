/*
 * Loads a post's comments and a thread's replies page by page. Both hooks give useCursorPages a
 * key that includes the viewer, since a comment carries viewer_has_liked, and a loader that passes
 * on the cursor and the signal.
 */
import { socialKeys } from '@/shared/api/query-keys'
import { useCursorPages } from '../cursor-pages'
import { fetchCommentReplies, fetchPostComments } from './comments-api'

export function usePostComments(postId: string) {
  return useCursorPages({
    keyFor: (viewer) => socialKeys.postComments(postId, viewer),
    loadPage: (cursor, signal) => fetchPostComments(postId, cursor, { signal }),
  })
}

/** The thread of a root comment. */
export function useCommentReplies(postId: string, commentId: string) {
  return useCursorPages({
    keyFor: (viewer) => socialKeys.postReplies(postId, commentId, viewer),
    loadPage: (cursor, signal) => fetchCommentReplies(postId, commentId, cursor, { signal }),
  })
}
