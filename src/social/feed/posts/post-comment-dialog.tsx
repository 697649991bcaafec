import { useState } from 'react'
import { availableData } from '@/shared/api/queries/available-data'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { CommentForm } from '../comments/comment-form'
import { AuthorAvatar, AuthorIdentity } from './author'
import { PostBody } from './post-body'
import { usePostQuery } from './posts-api'
import { Timestamp } from './timestamp'

interface PostCommentDialogProps {
  /** Null while the dialog is closed. */
  postId: string | null
  onClose: () => void
}

/** Answers a post without leaving the list. What others have answered is on the post's page. */
export function PostCommentDialog({ postId, onClose }: PostCommentDialogProps) {
  // It fades out with what it showed.
  const [shownId, setShownId] = useState(postId)
  if (postId !== null && postId !== shownId) setShownId(postId)
  return (
    <Dialog open={postId !== null} onOpenChange={(open) => !open && onClose()}>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Написать комментарий</DialogTitle>
          <DialogClose />
        </DialogHeader>
        {shownId !== null && <CommentedPost postId={shownId} onSubmitted={onClose} />}
      </DialogContent>
    </Dialog>
  )
}

function CommentedPost({ postId, onSubmitted }: { postId: string; onSubmitted: () => void }) {
  const { status } = useAuthSession()
  const query = usePostQuery(postId)
  // A renewal that fails leaves the comment that is being written on screen.
  const post = availableData(query)
  if (!post && query.isError) {
    return <QueryErrorAlert query={query} text="Не удалось открыть пост." />
  }
  if (!post) {
    return (
      <p role="status" className="min-h-44 text-muted-foreground">
        Загрузка поста…
      </p>
    )
  }
  if (post.is_locked) return <p>Подпишитесь на автора, чтобы открыть пост.</p>
  return (
    <div className="grid grid-cols-1 gap-4">
      <div className="post cursor-auto border-0 p-0">
        <AuthorAvatar author={post} />
        <div>
          <div className="post-head p-0">
            <AuthorIdentity author={post} />
            <Timestamp at={post.created_at} />
          </div>
          {/* Above a phone's keyboard the field and its button need most of the room. */}
          <div className="max-h-[max(20svh,40svh-7rem)] overflow-y-auto">
            <PostBody>{post.body}</PostBody>
          </div>
        </div>
      </div>
      {status === 'authenticated' && <CommentForm postId={postId} onSubmitted={onSubmitted} />}
      {status === 'guest' && <p className="hint">Войдите, чтобы комментировать.</p>}
    </div>
  )
}
