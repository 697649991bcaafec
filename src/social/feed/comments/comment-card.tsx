/*
 * Shows a comment or reply together with its author, time, like button and a reply form that opens
 * below it. The card itself holds only whether that form is open. Likes go through useCommentLike,
 * deletion goes through CommentMenu, and a sent reply is handed to the parent through onReplied.
 * Without a signed-in user the like and reply buttons are disabled and the menu is absent.
 */
import { type ReactNode, useRef, useState } from 'react'
import type {
  CommentLikeResponse,
  RootCommentResponse,
  ThreadReplyResponse,
} from '@/shared/contracts/comments.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { LikeButton } from '../posts/actions/like-button'
import { AuthorAvatar, AuthorIdentity } from '../posts/author'
import { PostBody } from '../posts/post-body'
import { Timestamp } from '../posts/timestamp'
import { useCommentLike } from './comment-actions'
import { CommentMenu } from './comment-menu'
import { ReplyForm } from './reply-form'

interface CommentCardProps {
  comment: RootCommentResponse | ThreadReplyResponse
  /** The post's author may delete all comments. */
  canDeleteAnyComment: boolean
  /** Called with the viewer's new reply. */
  onReplied: (reply: ThreadReplyResponse) => void
  /**
   * Handed to CommentMenu, which calls it once the deletion's callback runs. A parent that holds
   * its own copy of the comment removes it here.
   */
  onDeleted?: (() => void) | undefined
  /** For a comment that no cached list contains. Lists are refetched. */
  onLikeChanged?: ((like: CommentLikeResponse) => void) | undefined
  /** Shown above the text. */
  children?: ReactNode
}

/** A comment or reply that isn't deleted. */
export function CommentCard(props: CommentCardProps) {
  const { comment, canDeleteAnyComment, onReplied, onDeleted, onLikeChanged, children } = props
  const { id, post_id: postId } = comment
  const { user } = useAuthSession()
  const { setLiked, isPending } = useCommentLike(postId, id, onLikeChanged)
  const [isReplying, setIsReplying] = useState(false)
  // Lets focus return to the button that opened the form.
  const replyButton = useRef<HTMLButtonElement>(null)
  return (
    <article className="post comment">
      <AuthorAvatar author={comment} />
      <div>
        <div className="post-head">
          <AuthorIdentity author={comment} />
          <Timestamp at={comment.created_at} />
          {user && (canDeleteAnyComment || user.id === comment.user_id) && (
            <CommentMenu postId={postId} commentId={id} onDeleted={onDeleted} />
          )}
        </div>
        {children}
        <PostBody>{comment.body}</PostBody>
        <div className="post-actions">
          <LikeButton
            liked={comment.viewer_has_liked}
            count={comment.likes_count}
            disabled={!user}
            isPending={isPending}
            onChange={setLiked}
          />
          <button
            ref={replyButton}
            type="button"
            aria-expanded={isReplying}
            disabled={!user}
            onClick={() => setIsReplying(!isReplying)}
          >
            Ответить
          </button>
        </div>
        {isReplying && (
          <ReplyForm
            parent={comment}
            onSubmitted={(reply) => {
              // Closing the form removes its field from the page, and any focus inside it would be
              // lost, so the next line moves focus to the reply button.
              setIsReplying(false)
              // With preventScroll the focus change doesn't move the page. The thread scrolls to
              // the new reply itself, and the two would otherwise compete.
              replyButton.current?.focus({ preventScroll: true })
              onReplied(reply)
            }}
          />
        )}
      </div>
    </article>
  )
}
