/*
 * Holds the text and the sending for both the comment form and the reply form. The text lives in a
 * draft keyed by post and parent, so each reply form has its own. On submit, run supplies the
 * request options, draft.send wraps createComment, and onSubmitted is handed to run for the
 * created comment.
 */
import type { FormEvent } from 'react'
import type { CommentResponse } from '@/shared/contracts/comments.contract'
import { postLimits } from '@/shared/contracts/tables/posts'
import { codePointLength, trimText } from '@/shared/contracts/tables/text'
import { useDraft } from '@/shared/drafts/use-draft'
import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { createComment } from './comments-api'

interface CommentFormOptions {
  postId: string
  /** The comment to reply to. */
  parentCommentId?: string | null
  onSubmitted?: ((comment: CommentResponse) => void) | undefined
}

/** The state of the form for a comment or a reply. */
export function useCommentForm(options: CommentFormOptions) {
  const { postId, parentCommentId = null, onSubmitted } = options
  const { run, pending, available } = usePostActionRunner([postId, parentCommentId])
  const draft = useDraft(['comment', postId, parentCommentId], '')
  const { value: body, setValue: setBody } = draft
  // This trimmed text is what gets counted, checked and sent, while the field keeps showing the
  // text as typed.
  const normalizedBody = trimText(body)
  const characterCount = codePointLength(normalizedBody)
  const isDisabled = pending || draft.isSending || !available
  // Spaces alone don't count as a comment, and a text of exactly the maximum length is still
  // allowed.
  const canSubmit =
    !isDisabled && normalizedBody !== '' && characterCount <= postLimits.commentMaxLength

  return {
    body,
    setBody,
    characterCount,
    isDisabled,
    canSubmit,
    handleSubmit(event: FormEvent) {
      // Without this the browser would submit the form itself and reload the page.
      event.preventDefault()
      void run(
        (request) =>
          draft.send(() => createComment(postId, normalizedBody, parentCommentId, request)),
        onSubmitted,
      )
    },
  }
}
