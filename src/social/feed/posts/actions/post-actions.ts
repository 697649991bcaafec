/*
 * Binds the requests for one post to the shared runners, which handle errors, pending state and
 * refetching.
 */
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { likePost, removePost, unlikePost, updatePostVisibility } from '../posts-api'
import { useLike } from './use-like'
import { usePostActionRunner } from './use-post-action-runner'

export function usePostLike(postId: string) {
  return useLike({
    ids: [postId],
    like: (options) => likePost(postId, options),
    unlike: (options) => unlikePost(postId, options),
  })
}

/** The author's commands on their own post. */
export function usePostActions(postId: string) {
  // "reset" applies to both commands here, so inactive queries are dropped after a change of
  // visibility too.
  const { run, updateCached, pending } = usePostActionRunner([postId], 'reset')
  return {
    deletePost: (onDeleted: () => void) =>
      run(async (options) => {
        await removePost(postId, options)
        // The empty array takes the post out of the cached lists. This waits for the server, so a
        // failed deletion leaves the lists as they were.
        updateCached(postId, () => [])
        toast.success('Пост удалён')
      }, onDeleted),
    updateVisibility: (visibility: PostVisibility) =>
      run((options) => updatePostVisibility(postId, visibility, options)),
    isPending: pending,
  }
}
