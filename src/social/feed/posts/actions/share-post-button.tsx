/*
 * Copies the link to a post and confirms it with a toast and a tick that lasts two seconds. If the
 * clipboard refuses, the error is shown and neither appears.
 */
import { Check, Share2 } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toastError } from '@/shared/api/errors/toast-error'
import type { PostResponse } from '@/shared/contracts/posts.contract'
import { siteOrigin } from '@/shared/env'
import { toast } from '@/shared/ui/toasts/toast'
import { postPath } from '../post-navigation'

const shareCopiedResetMs = 2000

export function SharePostButton({ post }: { post: PostResponse }) {
  const [copied, setCopied] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Stops a waiting timer on unmount. The ref is read at that moment, so it is the latest timer
  // that is cleared.
  useEffect(() => () => clearTimeout(timer.current), [])

  async function copyLink() {
    try {
      await navigator.clipboard.writeText(siteOrigin() + postPath(post.id))
    } catch (error) {
      toastError(error)
      return
    }
    setCopied(true)
    // Copying again restarts the wait: with copies at 0 and 1500 ms the tick stays until 3500 ms,
    // not 2000.
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setCopied(false), shareCopiedResetMs)
    toast.success(
      post.visibility === 'public'
        ? 'Ссылка скопирована'
        : 'Ссылка скопирована. Текст поста увидят только подписчики.',
    )
  }

  const ShareIcon = copied ? Check : Share2
  return (
    <button
      type="button"
      aria-label="Поделиться постом"
      title="Поделиться"
      onClick={() => void copyLink()}
    >
      <ShareIcon className="icon" />
    </button>
  )
}
