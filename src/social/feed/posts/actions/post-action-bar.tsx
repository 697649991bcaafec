import type { PostResponse } from '@/shared/contracts/posts.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { CommentCount } from './comment-count'
import { LikeButton } from './like-button'
import { usePostLike } from './post-actions'
import { SharePostButton } from './share-post-button'

export function PostActionBar({ post }: { post: PostResponse }) {
  const { user } = useAuthSession()
  const { toggleLike, isLikePending } = usePostLike(post.id)
  const { viewer_has_liked: liked, likes_count: likes } = post
  return (
    <div className="post-actions">
      <LikeButton
        liked={liked}
        count={likes}
        disabled={!user}
        isPending={isLikePending}
        onClick={() => void toggleLike(liked)}
      />
      <CommentCount post={post} />
      <SharePostButton post={post} />
    </div>
  )
}
