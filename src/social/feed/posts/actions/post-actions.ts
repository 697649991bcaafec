import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { toast } from '@/shared/ui/toast'
import { likePost, removePost, unlikePost, updatePostVisibility } from '../posts-api'
import { usePostActionRunner } from './use-post-action-runner'

export function usePostLike(postId: string) {
  const { run, pending } = usePostActionRunner([postId])
  return {
    /** `liked` is what the post is now. What it becomes is shown once the server has said so. */
    toggleLike: (liked: boolean) =>
      run((options) => (liked ? unlikePost : likePost)(postId, options)),
    isLikePending: pending,
  }
}

/** What an author does with a post of theirs. */
export function usePostActions(postId: string) {
  const { run, changeListed, pending } = usePostActionRunner([postId], 'reset')
  return {
    deletePost: (onDeleted: () => void) =>
      run(async (options) => {
        await removePost(postId, options)
        changeListed(postId, () => [])
        toast.success('Пост удалён')
      }, onDeleted),
    updateVisibility: (visibility: PostVisibility) =>
      run((options) => updatePostVisibility(postId, visibility, options)),
    isPending: pending,
  }
}
