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
  /** Null when the dialog is closed. */
  postId: string | null
  onClose: () => void
}

/** Writes a comment without leaving the list. The other comments are on the post's page. */
export function PostCommentDialog({ postId, onClose }: PostCommentDialogProps) {
  // The dialog keeps its content while it fades out.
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
  // A failed refetch must not remove the comment form.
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
          {/* An on-screen keyboard leaves little space: most of it is for the comment form. */}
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
