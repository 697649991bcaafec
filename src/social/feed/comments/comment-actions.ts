/*
 * Connects liking and deleting comments to the action hooks that posts use as well. Each hook
 * identifies its target by post id and comment id, and passes the options it receives on to the
 * request.
 */
import type {
  CommentLikeResponse,
  RootCommentItem,
  RootCommentResponse,
  ThreadReplyItem,
  ThreadReplyResponse,
} from '@/shared/contracts/comments.contract'
import { useLike } from '../posts/actions/use-like'
import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { likeComment, removeComment, unlikeComment } from './comments-api'

export function useCommentLike(
  postId: string,
  commentId: string,
  onChanged?: (like: CommentLikeResponse) => void,
) {
  return useLike({
    ids: [postId, commentId],
    like: (options) => likeComment(postId, commentId, options),
    unlike: (options) => unlikeComment(postId, commentId, options),
    onChanged,
  })
}

export function useCommentDeletion(postId: string, commentId: string) {
  const { run, updateCached, pending } = usePostActionRunner([postId, commentId], 'reset')
  return {
    deleteComment: (onDeleted: () => void) =>
      run(async (options) => {
        // The cache changes only after the request succeeds, so a failed deletion leaves the
        // comment as it was.
        await removeComment(postId, commentId, options)
        // The comment is replaced, not removed, and so keeps its place in the list. One that is
        // already deleted stays unchanged.
        updateCached<RootCommentItem | ThreadReplyItem>(commentId, (comment) => [
          comment.is_deleted ? comment : asDeleted(comment),
        ])
      }, onDeleted),
    isDeletingComment: pending,
  }
}

/** A deleted comment as the server returns it. */
function asDeleted(
  comment: RootCommentResponse | ThreadReplyResponse,
): RootCommentItem | ThreadReplyItem {
  // Destructuring leaves `badges` out of the copy, since spreading the whole comment would keep
  // them.
  const { badges: _badges, ...rest } = comment
  return {
    ...rest,
    is_deleted: true,
    username: null,
    name: null,
    avatar: null,
    body: null,
    likes_count: 0,
    viewer_has_liked: false,
  }
}
