import { useState } from 'react'
import type { RootCommentItem, ThreadReplyItem } from '@/shared/contracts/comments.contract'
import { Button } from '@/shared/ui/button'
import { PagedList } from '@/shared/ui/paged-list'
import { useCommentReplies } from './comment-queries'
import { DeletedCommentNotice } from './deleted-comment-notice'
import { replyTargetText } from './reply-target'
import { WrittenComment } from './written-comment'

interface CommentThreadProps {
  comment: RootCommentItem
  canDeleteAnyComment: boolean
}

/** A root comment and, once asked for, all that was answered to it. */
export function CommentThread({ comment, canDeleteAnyComment }: CommentThreadProps) {
  const [expanded, setExpanded] = useState(false)
  const { replies_count: count } = comment
  return (
    <li>
      {comment.is_deleted ? (
        <DeletedCommentNotice />
      ) : (
        <WrittenComment comment={comment} canDeleteAnyComment={canDeleteAnyComment} />
      )}
      {(count > 0 || expanded) && (
        <div className="replies">
          <Button
            variant="ghost"
            size="sm"
            className="-ml-3.5"
            aria-expanded={expanded}
            onClick={() => setExpanded(!expanded)}
          >
            {expanded ? 'Скрыть ответы' : `Показать ответы (${count})`}
          </Button>
          {expanded && <Replies comment={comment} canDeleteAnyComment={canDeleteAnyComment} />}
        </div>
      )}
    </li>
  )
}

function Replies({ comment, canDeleteAnyComment }: CommentThreadProps) {
  const replies = useCommentReplies(comment.post_id, comment.id)
  return (
    <section aria-label="Ответы на комментарий">
      <PagedList
        {...replies}
        problem="Не удалось загрузить ответы."
        pending={
          <p role="status" className="hint">
            Загрузка ответов…
          </p>
        }
        empty={<p className="hint">Ответов пока нет.</p>}
        renderItem={(reply) => (
          <li key={reply.id}>
            <ReplyRow reply={reply} canDeleteAnyComment={canDeleteAnyComment} />
          </li>
        )}
        more="Ещё ответы"
        loading="Загрузка…"
      />
    </section>
  )
}

interface ReplyRowProps {
  reply: ThreadReplyItem
  canDeleteAnyComment: boolean
}

function ReplyRow({ reply, canDeleteAnyComment }: ReplyRowProps) {
  if (reply.is_deleted) return <DeletedCommentNotice />
  const target = replyTargetText(reply)
  return (
    <WrittenComment comment={reply} canDeleteAnyComment={canDeleteAnyComment}>
      {target && <p className="type-meta">{target}</p>}
    </WrittenComment>
  )
}
