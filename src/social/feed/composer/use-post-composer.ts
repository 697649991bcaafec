import { type FormEvent, useEffect, useState } from 'react'
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { postLimits } from '@/shared/contracts/tables/social'
import { codePointLength, trimText } from '@/shared/contracts/tables/text'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toast'
import { useDraft } from '../drafts'
import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { attachmentKey, buildPostCreateRequest, type ShownAttachment } from '../posts/attachments'
import { createPost } from '../posts/posts-api'

export type AttachmentKind = ShownAttachment['kind']

interface PostDraft {
  body: string
  visibility: PostVisibility
  attachments: readonly ShownAttachment[]
}

const emptyDraft: PostDraft = { body: '', visibility: 'followers', attachments: [] }

const { attachmentLimit, postMaxLength } = postLimits

export function withAttachment(draft: PostDraft, candidate: ShownAttachment): PostDraft {
  const { attachments } = draft
  if (attachments.length >= attachmentLimit || holds(draft, candidate)) return draft
  return { ...draft, attachments: [...attachments, candidate] }
}

function holds({ attachments }: PostDraft, candidate: ShownAttachment): boolean {
  const key = attachmentKey(candidate)
  return attachments.some((attachment) => attachmentKey(attachment) === key)
}

export function usePostComposer() {
  const { user } = useAuthSession()
  const { run, pending, available } = usePostActionRunner([])
  const [draft, changeDraft] = useDraft(['post', user?.id], emptyDraft)
  const [picker, setPicker] = useState<AttachmentKind | null>(null)
  const limitToastId = `post-attachment-limit:${user?.id}`
  useEffect(() => () => toast.dismiss(limitToastId), [limitToastId])

  const { body, visibility, attachments } = draft
  const normalizedBody = trimText(body)
  const characterCount = codePointLength(normalizedBody)
  const isDisabled = pending || !available
  const canSubmit = !isDisabled && normalizedBody !== '' && characterCount <= postMaxLength

  function removeAttachment(key: string) {
    changeDraft((current) => ({
      ...current,
      attachments: current.attachments.filter((attachment) => attachmentKey(attachment) !== key),
    }))
    toast.dismiss(limitToastId)
  }

  return {
    body,
    setBody: (text: string) => changeDraft((current) => ({ ...current, body: text })),
    visibility,
    setVisibility: (chosen: PostVisibility) =>
      changeDraft((current) => ({ ...current, visibility: chosen })),
    attachments,
    removeAttachment,
    toggleAttachment(candidate: ShownAttachment) {
      if (holds(draft, candidate)) {
        removeAttachment(attachmentKey(candidate))
      } else if (attachments.length >= attachmentLimit) {
        const text = `Можно прикрепить до ${attachmentLimit} аниме или коллекций`
        toast.info(text, { id: limitToastId })
      } else {
        changeDraft((current) => withAttachment(current, candidate))
      }
    },
    picker: available ? picker : null,
    setPicker,
    characterCount,
    isPending: pending,
    isDisabled,
    canSubmit,
    handleSubmit(event: FormEvent) {
      event.preventDefault()
      void run(
        (options) =>
          createPost(buildPostCreateRequest(normalizedBody, visibility, attachments), options),
        () => {
          changeDraft((current) => ({ ...current, body: '', attachments: [] }))
          setPicker(null)
          toast.dismiss(limitToastId)
        },
      )
    },
  }
}
