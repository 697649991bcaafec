/*
 * Shows the likes, comments and share button of a post, with the counts and the like state taken
 * from the post itself. The caller decides through `onCommentsClick` whether the comment count is
 * a button or plain text.
 */
import { MessageCircle } from 'lucide-react'
import type { PostResponse } from '@/shared/contracts/posts.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { formatPositiveCount } from '@/social/messaging/social-formats'
import { LikeButton } from './like-button'
import { usePostLike } from './post-actions'
import { SharePostButton } from './share-post-button'

interface PostActionBarProps {
  post: PostResponse
  /** Without it the count of comments is a mere figure. */
  onCommentsClick?: (() => void) | undefined
}

export function PostActionBar({ post, onCommentsClick }: PostActionBarProps) {
  const { user } = useAuthSession()
  // The like button is disabled without a user and also while a like is being sent, so a second
  // click can't start another request. `toggleLike` receives the current state, not the wanted
  // one.
  const { toggleLike, isLikePending } = usePostLike(post.id)
  const { viewer_has_liked: liked, likes_count: likes, comments_count: comments } = post
  // Built once, so the button and the plain text show the same icon and figure.
  const commentCount = (
    <>
      <MessageCircle className="icon" />
      {formatPositiveCount(comments)}
    </>
  )
  return (
    <div className="post-actions">
      <LikeButton
        liked={liked}
        count={likes}
        disabled={!user || isLikePending}
        onClick={() => void toggleLike(liked)}
      />
      {onCommentsClick ? (
        <button type="button" aria-label="Комментарии" onClick={onCommentsClick}>
          {commentCount}
        </button>
      ) : (
        <span title="Комментарии">{commentCount}</span>
      )}
      <SharePostButton post={post} />
    </div>
  )
}
