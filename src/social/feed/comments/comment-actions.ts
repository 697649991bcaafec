import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { likeComment, removeComment, unlikeComment } from './comments-api'

export function useCommentLike(postId: string, commentId: string) {
  const { run, pending } = usePostActionRunner([postId, commentId])
  return {
    toggleLike: (liked: boolean) =>
      run((options) => (liked ? unlikeComment : likeComment)(postId, commentId, options)),
    isLikePending: pending,
  }
}

export function useCommentDeletion(postId: string, commentId: string) {
  const { run, pending } = usePostActionRunner([postId, commentId], 'reset')
  return {
    deleteComment: (onDeleted: () => void) =>
      run((options) => removeComment(postId, commentId, options), onDeleted),
    isDeletingComment: pending,
  }
}
