/*
 * Sends the requests for comments, replies and their likes, and offers the paging hooks for both
 * lists. Cursors and new comments are checked against their contracts before a request goes out,
 * and the responses that callers receive are checked as well. The hooks pass each cursor to the
 * matching fetch function, where null stands for the first page.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import { commentPath, postPath, requireSocialResponse } from '@/shared/api/http/social-paths'
import { socialKeys } from '@/shared/api/queries/query-keys'
import {
  type CommentLikeResponse,
  type CommentPageResponse,
  type CommentResponse,
  type ReplyPageResponse,
  validateComment,
  validateCommentCreateRequest,
  validateCommentLike,
  validateCommentPage,
  validateCommentPageRequest,
  validateReplyPage,
} from '@/shared/contracts/comments.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { useCursorPages } from '../cursor-pagination'

/** The server chooses the page size. */
function commentCursorQuery(cursor: string | null): string {
  // A null cursor is validated too, although it adds nothing to the URL.
  const request = { after_id: cursor }
  requireValid(request, validateCommentPageRequest, 'Некорректный курсор комментариев')
  // Brings its own question mark, so callers append the result directly to a path. The cursor
  // "abc" gives "?after_id=abc", null gives an empty string, and URLSearchParams escapes special
  // characters.
  return cursor === null ? '' : `?${new URLSearchParams({ after_id: cursor })}`
}

/** The top-level comments of a post. */
export async function fetchPostComments(
  postId: string,
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<CommentPageResponse> {
  const path = `${postPath(postId)}/comments${commentCursorQuery(cursor)}`
  return requireSocialResponse(
    await apiClient.get(path, withoutCache(options)),
    validateCommentPage,
  )
}

export function usePostComments(postId: string) {
  return useCursorPages({
    // The viewer belongs in the key because viewer_has_liked differs between users. Without it,
    // one user could see another's likes from the cache.
    keyFor: (viewer) => socialKeys.postComments(postId, viewer),
    // Passing the signal on lets an aborted query reach its request.
    loadPage: (cursor, signal) => fetchPostComments(postId, cursor, { signal }),
  })
}

/** All replies in the thread of a top-level comment. */
export async function fetchCommentReplies(
  postId: string,
  commentId: string,
  cursor: string | null,
  options?: ApiRequestOptions,
): Promise<ReplyPageResponse> {
  const path = `${commentPath(postId, commentId)}/replies${commentCursorQuery(cursor)}`
  return requireSocialResponse(await apiClient.get(path, withoutCache(options)), validateReplyPage)
}

export function useCommentReplies(postId: string, commentId: string) {
  return useCursorPages({
    // Includes the comment's id as well as the post's, so each thread has its own pages.
    keyFor: (viewer) => socialKeys.postReplies(postId, commentId, viewer),
    loadPage: (cursor, signal) => fetchCommentReplies(postId, commentId, cursor, { signal }),
  })
}

/** `parentCommentId` is null for a top-level comment. */
export async function createComment(
  postId: string,
  body: string,
  parentCommentId: string | null,
  options?: ApiRequestOptions,
): Promise<CommentResponse> {
  // The parent is sent as an explicit null for a top-level comment, not left out. The body is sent
  // as given, so trimming is up to the caller.
  const request = { body, parent_comment_id: parentCommentId }
  requireValid(request, validateCommentCreateRequest, 'Некорректный комментарий')
  const response = await apiClient.post(`${postPath(postId)}/comments`, request, options)
  return requireSocialResponse(response, validateComment)
}

export async function removeComment(
  postId: string,
  commentId: string,
  options?: ApiRequestOptions,
): Promise<void> {
  // There is no response to validate here; callers only learn that the request has finished.
  await apiClient.empty('DELETE', commentPath(postId, commentId), undefined, options)
}

/**
 * Liking is a POST and unliking a DELETE on the same path. Both return a CommentLikeResponse,
 * whose fields a caller can spread over its stored copy of the comment, as the thread does for the
 * viewer's new replies.
 */
export async function likeComment(
  postId: string,
  commentId: string,
  options?: ApiRequestOptions,
): Promise<CommentLikeResponse> {
  const response = await apiClient.post(
    `${commentPath(postId, commentId)}/like`,
    undefined,
    options,
  )
  return requireSocialResponse(response, validateCommentLike)
}

export async function unlikeComment(
  postId: string,
  commentId: string,
  options?: ApiRequestOptions,
): Promise<CommentLikeResponse> {
  const response = await apiClient.del(`${commentPath(postId, commentId)}/like`, options)
  return requireSocialResponse(response, validateCommentLike)
}
