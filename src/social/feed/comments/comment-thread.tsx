/*
 * Shows a top-level comment and, once expanded, the replies in its thread. CommentThread holds the
 * expanded state and the replies the viewer has just written, so both outlive the list below.
 * Replies is mounted only while the thread is expanded; it shows the loaded pages, then those own
 * replies that no loaded page contains. A reply sent from any card in the thread goes up to
 * showReply, which stores it and opens the list.
 */
import { type Dispatch, type SetStateAction, useLayoutEffect, useRef, useState } from 'react'
import type {
  CommentLikeResponse,
  RootCommentItem,
  ThreadReplyItem,
  ThreadReplyResponse,
} from '@/shared/contracts/comments.contract'
import { Button } from '@/shared/ui/controls/button'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { CommentCard } from './comment-card'
import { useCommentReplies } from './comments-api'
import { DeletedCommentNotice } from './deleted-comment-notice'
import { replyTargetText } from './reply-target'

interface CommentThreadProps {
  comment: RootCommentItem
  canDeleteAnyComment: boolean
}

/** A top-level comment with its replies, which load when expanded. */
export function CommentThread({ comment, canDeleteAnyComment }: CommentThreadProps) {
  // While this is false, Replies isn't mounted and its query hook doesn't run, so a collapsed
  // thread asks for no replies.
  const [isExpanded, setIsExpanded] = useState(false)
  /** The viewer's new replies, which may belong to a page that isn't loaded yet. */
  const [ownReplies, setOwnReplies] = useState<readonly ThreadReplyResponse[]>([])
  // Comes from the comment as it was passed in. The viewer's own new replies aren't added to it
  // here.
  const { replies_count: count } = comment
  function showReply(reply: ThreadReplyResponse): void {
    // Builds on the latest state, so two replies that arrive close together are both kept.
    setOwnReplies((replies) => [...replies, reply])
    setIsExpanded(true)
  }
  // A deleted comment still gets its reply section, so its thread stays readable. The section also
  // shows for an expanded thread with a count of 0: after the first reply ownReplies has one entry
  // while replies_count may still be 0, and the reply would otherwise stay hidden.
  return (
    <li>
      {comment.is_deleted ? (
        <DeletedCommentNotice />
      ) : (
        <CommentCard
          comment={comment}
          canDeleteAnyComment={canDeleteAnyComment}
          onReplied={showReply}
        />
      )}
      {(count > 0 || isExpanded) && (
        <div className="replies">
          <Button
            variant="ghost"
            size="sm"
            className="-ml-3.5"
            aria-expanded={isExpanded}
            onClick={() => setIsExpanded(!isExpanded)}
          >
            {isExpanded ? 'Скрыть ответы' : `Показать ответы (${count})`}
          </Button>
          {isExpanded && (
            <Replies
              comment={comment}
              canDeleteAnyComment={canDeleteAnyComment}
              ownReplies={ownReplies}
              onReplied={showReply}
              setOwnReplies={setOwnReplies}
            />
          )}
        </div>
      )}
    </li>
  )
}

interface RepliesProps extends CommentThreadProps {
  ownReplies: readonly ThreadReplyResponse[]
  onReplied: (reply: ThreadReplyResponse) => void
  /**
   * Lets a row change or remove the thread's own copy of a reply that no loaded page contains.
   */
  setOwnReplies: Dispatch<SetStateAction<readonly ThreadReplyResponse[]>>
}

function Replies(props: RepliesProps) {
  const { comment, canDeleteAnyComment, ownReplies, onReplied, setOwnReplies } = props
  const replies = useCommentReplies(comment.post_id, comment.id)
  const { data, isPending } = replies.query
  // Until the first page arrives, data is undefined and the set is empty, so all of the viewer's
  // new replies count as unlisted.
  const listed = new Set(data?.pages.flatMap(({ items }) => items.map(({ id }) => id)))
  // Prevents showing a reply twice. With own replies c and e and loaded replies a, b and c, only e
  // remains here; c is shown in its place in the list.
  const unlisted = ownReplies.filter(({ id }) => !listed.has(id))
  const end = useRef<HTMLUListElement>(null)
  // Undefined when nothing is unlisted. The second list isn't rendered then, and the effect below
  // finds no element to scroll to.
  const newestId = unlisted.at(-1)?.id
  // Scrolls to the viewer's new reply, and again when the others have loaded above it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: they trigger the effect
  useLayoutEffect(() => {
    // With 'nearest' the page doesn't move if the reply is already fully visible.
    end.current?.lastElementChild?.scrollIntoView({ block: 'nearest' })
  }, [newestId, isPending])
  return (
    <section aria-label="Ответы на комментарий">
      <PagedList
        {...replies}
        keepsStaleData
        errorText="Не удалось загрузить ответы."
        pending={
          <p role="status" className="hint">
            Загрузка ответов…
          </p>
        }
        empty={unlisted.length === 0 && <p className="hint">Ответов пока нет.</p>}
        renderItem={(reply) => (
          <li key={reply.id}>
            <ReplyRow
              reply={reply}
              canDeleteAnyComment={canDeleteAnyComment}
              onReplied={onReplied}
            />
          </li>
        )}
        more="Ещё ответы"
        loading="Загрузка…"
      />
      {unlisted.length > 0 && (
        <ul ref={end}>
          {unlisted.map((reply) => (
            <li key={reply.id}>
              <ReplyRow
                reply={reply}
                canDeleteAnyComment={canDeleteAnyComment}
                onReplied={onReplied}
                onDeleted={() =>
                  setOwnReplies((replies) => replies.filter(({ id }) => id !== reply.id))
                }
                onLikeChanged={(like) =>
                  setOwnReplies((replies) =>
                    replies.map((own) => (own.id === reply.id ? { ...own, ...like } : own)),
                  )
                }
              />
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}

/**
 * The last two handlers are given only for replies kept in ownReplies, whose copy the thread must
 * update itself. Rows from the loaded pages leave them out.
 */
interface ReplyRowProps {
  reply: ThreadReplyItem
  canDeleteAnyComment: boolean
  onReplied: (reply: ThreadReplyResponse) => void
  onDeleted?: () => void
  onLikeChanged?: (like: CommentLikeResponse) => void
}

function ReplyRow({ reply, ...handlers }: ReplyRowProps) {
  // A deleted reply keeps its row as a notice and offers no actions.
  if (reply.is_deleted) return <DeletedCommentNotice />
  // Null when the reply answers the thread's first comment; the card then gets no extra line above
  // the text.
  const target = replyTargetText(reply)
  return (
    <CommentCard comment={reply} {...handlers}>
      {target && <p className="type-meta">{target}</p>}
    </CommentCard>
  )
}
