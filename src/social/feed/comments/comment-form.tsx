/*
 * Renders the form for a new top-level comment on a post. The text, its length and the sending
 * come from useCommentForm, which is called without a parent id here. This component only connects
 * that state to the textarea, the emoji picker, the character counter and the submit button.
 */
import { Send } from 'lucide-react'
import { useRef } from 'react'
import { postLimits } from '@/shared/contracts/tables/posts'
import { Button } from '@/shared/ui/controls/button'
import { CharacterCountRing } from '@/shared/ui/controls/character-count-ring'
import { EmojiPicker } from '@/shared/ui/controls/emoji-picker'
import { Textarea } from '@/shared/ui/controls/textarea'
import { useTextareaInsertion } from '@/shared/ui/controls/use-textarea-insertion'
import { useCommentForm } from './use-comment-form'

interface CommentFormProps {
  postId: string
  /**
   * Takes no argument, although useCommentForm passes the created comment. The parent only learns
   * that a comment was sent.
   */
  onSubmitted?: () => void
}

export function CommentForm({ postId, onSubmitted }: CommentFormProps) {
  const form = useCommentForm({ postId, onSubmitted })
  const textarea = useRef<HTMLTextAreaElement>(null)
  // Gets the same text and setter as the textarea, so a picked emoji ends up in the same draft as
  // typed text.
  const insert = useTextareaInsertion(textarea, form.body, form.setBody)
  return (
    <form className="grid grid-cols-1 gap-2" onSubmit={form.handleSubmit}>
      <Textarea
        ref={textarea}
        aria-label="Текст комментария"
        placeholder="Написать комментарий"
        className="resize-none"
        value={form.body}
        disabled={form.isDisabled}
        onChange={(event) => form.setBody(event.target.value)}
      />
      <div className="flex flex-wrap items-center justify-end gap-1">
        <EmojiPicker onSelect={insert} disabled={form.isDisabled} />
        <CharacterCountRing
          currentLength={form.characterCount}
          maxLength={postLimits.commentMaxLength}
        />
        <Button type="submit" className="ml-1" aria-disabled={!form.canSubmit}>
          <Send className="icon" />
          Отправить
        </Button>
      </div>
    </form>
  )
}
