/*
 * Renders the form that opens below a comment to answer it. useCommentForm does the sending, with
 * the answered comment as the parent, and the created comment is completed into a
 * ThreadReplyResponse that the thread can show at once.
 */
import { Send } from 'lucide-react'
import type { RootCommentResponse, ThreadReplyResponse } from '@/shared/contracts/comments.contract'
import { postLimits } from '@/shared/contracts/tables/posts'
import { Button } from '@/shared/ui/controls/button'
import { CharacterCountRing } from '@/shared/ui/controls/character-count-ring'
import { Textarea } from '@/shared/ui/controls/textarea'
import { useCommentForm } from './use-comment-form'

/**
 * Defined outside the component so that the ref stays the same function. React would call an
 * inline one again after each render and pull the focus back to this field.
 */
const focusField = (field: HTMLTextAreaElement | null) => field?.focus()

interface ReplyFormProps {
  parent: Pick<RootCommentResponse, 'id' | 'post_id' | 'username' | 'name'>
  onSubmitted: (reply: ThreadReplyResponse) => void
}

export function ReplyForm({ parent, onSubmitted }: ReplyFormProps) {
  const { post_id: postId, id: parentCommentId, username, name } = parent
  const form = useCommentForm({
    postId,
    parentCommentId,
    onSubmitted(comment) {
      // The response type also covers deleted and top-level comments. This check narrows it to a
      // reply; anything else isn't passed on.
      if (comment.is_deleted || comment.parent_comment_id === null) return
      // The target is filled in from the comment being answered. It can't be marked deleted, as
      // CommentCard is shown only for comments that aren't.
      onSubmitted({ ...comment, reply_target: { is_deleted: false, username, name } })
    },
  })
  return (
    <form className="grid gap-2 pt-4" onSubmit={form.handleSubmit}>
      <Textarea
        ref={focusField}
        rows={2}
        className="resize-none"
        aria-label="Текст комментария"
        placeholder={`Ответить ${username ? `@${username}` : 'комментарию'}`}
        value={form.body}
        disabled={form.isDisabled}
        onChange={(event) => form.setBody(event.target.value)}
      />
      <div className="flex flex-wrap items-center justify-end gap-2">
        <CharacterCountRing
          currentLength={form.characterCount}
          maxLength={postLimits.commentMaxLength}
        />
        <Button type="submit" variant="secondary" size="sm" aria-disabled={!form.canSubmit}>
          <Send className="icon" />
          Ответить
        </Button>
      </div>
    </form>
  )
}
