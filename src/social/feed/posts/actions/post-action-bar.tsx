/*
 * Lays out the like, comment and share controls of a post. Without a user the like button is
 * disabled; a running request is passed separately as `isPending`, so the button still accepts a
 * click that changes the viewer's mind.
 */
import type { PostResponse } from '@/shared/contracts/posts.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { CommentCount } from './comment-count'
import { LikeButton } from './like-button'
import { usePostLike } from './post-actions'
import { SharePostButton } from './share-post-button'

export function PostActionBar({ post }: { post: PostResponse }) {
  const { user } = useAuthSession()
  const { setLiked, isPending } = usePostLike(post.id)
  return (
    <div className="post-actions">
      <LikeButton
        liked={post.viewer_has_liked}
        count={post.likes_count}
        disabled={!user}
        isPending={isPending}
        onChange={setLiked}
      />
      <CommentCount post={post} />
      <SharePostButton post={post} />
    </div>
  )
}
