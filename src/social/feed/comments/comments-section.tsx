/*
 * Lists a post's top-level comments under a heading that also names the section for screen
 * readers. usePostComments supplies the pages and PagedList shows them along with the loading,
 * error and empty states. Each comment becomes a CommentThread, which keeps its own expanded state
 * and new replies.
 */
import { MessageCircle } from 'lucide-react'
import { useId } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { CommentThread } from './comment-thread'
import { usePostComments } from './comments-api'

interface CommentsSectionProps {
  postId: string
  canDeleteAnyComment: boolean
}

export function CommentsSection({ postId, canDeleteAnyComment }: CommentsSectionProps) {
  // Needed only for the key of the threads. When user 5 signs in, the key of comment 12 changes
  // from "undefined 12" to "5 12", so React mounts a new thread with fresh state.
  const { user } = useAuthSession()
  const comments = usePostComments(postId)
  // Gives each section its own heading id, so two of them on one page don't clash.
  const headingId = useId()
  return (
    <section aria-labelledby={headingId}>
      <h2
        id={headingId}
        className="type-title flex items-center gap-2.5 wrap-anywhere hyphens-auto"
      >
        <MessageCircle className="icon" />
        Комментарии
      </h2>
      <PagedList
        {...comments}
        keepsStaleData
        errorText="Не удалось загрузить комментарии."
        pending={
          <div className="grid justify-items-center py-8">
            <Spinner label="Загрузка комментариев" />
          </div>
        }
        empty={<p className="py-4 text-muted-foreground">Комментариев пока нет.</p>}
        renderItem={(comment) => (
          // The key resets open threads and replies for another user.
          <CommentThread
            key={`${user?.id} ${comment.id}`}
            comment={comment}
            canDeleteAnyComment={canDeleteAnyComment}
          />
        )}
        more="Ещё комментарии"
        loading="Загрузка…"
      />
    </section>
  )
}
