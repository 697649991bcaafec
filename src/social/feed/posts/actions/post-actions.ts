import type { PostResponse, PostVisibility } from '@/shared/contracts/posts.contract'
import { toast } from '@/shared/ui/toast'
import { likePost, removePost, unlikePost, updatePostVisibility } from '../posts-api'
import { usePostActionRunner } from './use-post-action-runner'

export function usePostLike(postId: string) {
  const { run, changeListed, pending } = usePostActionRunner([postId], 'item')
  return {
    /** `liked` is what the post is now. */
    toggleLike: (liked: boolean) =>
      run(async (options) => {
        const counts = await (liked ? unlikePost : likePost)(postId, options)
        changeListed<PostResponse>(postId, (post) => [{ ...post, ...counts }])
      }),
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
