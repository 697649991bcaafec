import type { FormEvent } from 'react'
import { postLimits } from '@/shared/contracts/tables/social'
import { codePointLength, trimText } from '@/shared/contracts/tables/text'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useDraft } from '../drafts'
import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { createComment } from './comments-api'

interface CommentFormOptions {
  postId: string
  /** The comment that is answered. */
  parentCommentId?: string | null
  onSubmitted?: (() => void) | undefined
}

/** A comment being written, be it on a post or in answer to another comment. */
export function useCommentForm(options: CommentFormOptions) {
  const { postId, parentCommentId = null, onSubmitted } = options
  const { user } = useAuthSession()
  const { run, pending, available } = usePostActionRunner([postId, parentCommentId])
  const [body, changeBody] = useDraft(['comment', user?.id, postId, parentCommentId], '')
  const setBody = (text: string) => changeBody(() => text)
  const normalizedBody = trimText(body)
  const characterCount = codePointLength(normalizedBody)
  const isDisabled = pending || !available
  const canSubmit =
    !isDisabled && normalizedBody !== '' && characterCount <= postLimits.commentMaxLength

  return {
    body,
    setBody,
    characterCount,
    isDisabled,
    canSubmit,
    handleSubmit(event: FormEvent) {
      event.preventDefault()
      void run(
        (request) => createComment(postId, normalizedBody, parentCommentId, request),
        () => {
          setBody('')
          onSubmitted?.()
        },
      )
    },
  }
}
