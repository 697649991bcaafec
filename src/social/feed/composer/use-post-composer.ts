/*
 * Holds the state of the new-post form and the rules for changing and publishing it. Text and
 * attachments live in a stored draft, and edits to them pass through changeDraft; the visibility
 * is kept both in the draft and in component state, so it outlasts a cleared draft. Submitting
 * builds the request from the values of the current render and sends it through the draft inside
 * the action runner, whose success callback closes the picker and announces the post.
 */
import { type FormEvent, useEffect, useState } from 'react'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { postLimits } from '@/shared/contracts/tables/posts'
import { codePointLength, trimText } from '@/shared/contracts/tables/text'
import { useDraft } from '@/shared/drafts/use-draft'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toasts/toast'
import { usePostActionRunner } from '../posts/actions/use-post-action-runner'
import { attachmentKey, buildPostCreateRequest, type ShownAttachment } from '../posts/attachments'
import { createPost } from '../posts/posts-api'

export type AttachmentKind = ShownAttachment['kind']

interface PostDraft {
  body: string
  attachments: readonly ShownAttachment[]
  /** Stored with the draft, once there is one. */
  visibility?: PostVisibility
}

/**
 * Both the starting value and what changeDraft stores once nothing is left, so a cleared draft
 * carries no visibility.
 */
const emptyDraft: PostDraft = { body: '', attachments: [] }

const { attachmentLimit, postMaxLength } = postLimits

/**
 * Returns the same draft object when the limit is reached or the item is already attached. The
 * check is repeated here because the draft being updated can be newer than the one
 * toggleAttachment looked at.
 */
export function addAttachment(draft: PostDraft, candidate: ShownAttachment): PostDraft {
  const { attachments } = draft
  if (attachments.length >= attachmentLimit || hasAttachment(draft, candidate)) return draft
  return { ...draft, attachments: [...attachments, candidate] }
}

/**
 * Compares keys, since the same item can arrive as a different object.
 */
function hasAttachment({ attachments }: PostDraft, candidate: ShownAttachment): boolean {
  const key = attachmentKey(candidate)
  return attachments.some((attachment) => attachmentKey(attachment) === key)
}

export function usePostComposer() {
  const { user } = useAuthSession()
  const { run, pending, available } = usePostActionRunner([])
  const post = useDraft(['post'], emptyDraft)
  // The next post keeps the visibility.
  const [visibility, setVisibility] = useState(post.value.visibility ?? 'followers')
  const [picker, setPicker] = useState<AttachmentKind | null>(null)
  /** Announced to screen readers. */
  const [isPublished, setPublished] = useState(false)
  const limitToastId = `post-attachment-limit:${user?.id}`
  // Takes the limit notice away when the form unmounts or the user changes.
  useEffect(() => () => toast.dismiss(limitToastId), [limitToastId])

  const { value: draft } = post
  const { body, attachments } = draft
  // The counter, the length check and the request share this text, while the field keeps what was
  // typed.
  const normalizedBody = trimText(body)
  const characterCount = codePointLength(normalizedBody)
  const isPending = pending || post.isSending
  const isDisabled = isPending || !available
  // Attachments alone aren't enough: the text must not be empty after trimming.
  const canSubmit = !isDisabled && normalizedBody !== '' && characterCount <= postMaxLength

  // The spread order matters: a visibility in the changed draft wins over the one from this
  // render. If 'followers' is rendered and 'public' is chosen, the draft stores 'public'. A body
  // of spaces still counts as content here and is kept.
  function changeDraft(change: (draft: PostDraft) => PostDraft) {
    post.setValue((current) => {
      const next = change(current)
      const isEmpty = next.body === '' && next.attachments.length === 0
      return isEmpty ? emptyDraft : { visibility, ...next }
    })
  }
  function removeAttachment(key: string) {
    changeDraft((current) => ({
      ...current,
      attachments: current.attachments.filter((attachment) => attachmentKey(attachment) !== key),
    }))
    // A place is free again, so the notice about the limit no longer holds.
    toast.dismiss(limitToastId)
  }

  return {
    body,
    setBody: (text: string) => changeDraft((current) => ({ ...current, body: text })),
    visibility,
    // With an empty draft only the component state remembers the choice, because changeDraft then
    // stores emptyDraft.
    chooseVisibility(choice: PostVisibility) {
      setVisibility(choice)
      changeDraft((current) => ({ ...current, visibility: choice }))
    },
    attachments,
    removeAttachment,
    toggleAttachment(candidate: ShownAttachment) {
      // Removal is checked before the limit, so an attached item can still be toggled off when the
      // list is full.
      if (hasAttachment(draft, candidate)) {
        removeAttachment(attachmentKey(candidate))
      } else if (attachments.length >= attachmentLimit) {
        const text = `Можно прикрепить до ${attachmentLimit} аниме или коллекций`
        toast.info(text, { id: limitToastId })
      } else {
        changeDraft((current) => addAttachment(current, candidate))
      }
    },
    picker: available ? picker : null,
    setPicker,
    characterCount,
    isPending,
    isDisabled,
    canSubmit,
    isPublished,
    handleSubmit(event: FormEvent) {
      event.preventDefault()
      // Empties the status text first, so that a second post in a row changes it again and is
      // announced.
      setPublished(false)
      const publish = (options: ApiRequestOptions) =>
        createPost(buildPostCreateRequest(normalizedBody, visibility, attachments), options)
      void run(
        (options) => post.send(() => publish(options)),
        () => {
          setPicker(null)
          setPublished(true)
          toast.dismiss(limitToastId)
        },
      )
    },
  }
}
