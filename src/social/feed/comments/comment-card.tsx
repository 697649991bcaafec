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

interface WrittenCommentProps {
  comment: RootCommentResponse | ThreadReplyResponse
  /** The post's author may delete what others have written below it. */
  canDeleteAnyComment: boolean
  /** Gets what the viewer has answered to it. */
  onReplied: (reply: ThreadReplyResponse) => void
  onDeleted?: (() => void) | undefined
  /** For a comment that no list holds: lists are read again by themselves. */
  onLikeChanged?: ((like: CommentLikeResponse) => void) | undefined
  /** Stands between the head and the text. */
  children?: ReactNode
}

/** A comment or a reply that hasn't been deleted. */
export function CommentCard(props: WrittenCommentProps) {
  const { comment, canDeleteAnyComment, onReplied, onDeleted, onLikeChanged, children } = props
  const { id, post_id: postId } = comment
  const { user } = useAuthSession()
  const { setLiked, isPending } = useCommentLike(postId, id, onLikeChanged)
  const [replying, setReplying] = useState(false)
  const answerButton = useRef<HTMLButtonElement>(null)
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
            ref={answerButton}
            type="button"
            aria-expanded={replying}
            disabled={!user}
            onClick={() => setReplying(!replying)}
          >
            Ответить
          </button>
        </div>
        {replying && (
          <ReplyForm
            answered={comment}
            onSubmitted={(reply) => {
              setReplying(false)
              answerButton.current?.focus({ preventScroll: true })
              onReplied(reply)
            }}
          />
        )}
      </div>
    </article>
  )
}
