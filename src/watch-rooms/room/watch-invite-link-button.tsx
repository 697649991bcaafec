/*
 * Copies a room's invite URL to the clipboard and shows the outcome in place. One state value
 * describes the whole attempt: its status picks the icon, its classes, the labels and whether the
 * error text is rendered.
 */
import { Check, Link, LoaderCircle } from 'lucide-react'
import { useId, useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { Button } from '@/shared/ui/controls/button'

/**
 * The error exists only together with its status, so the render can read it after checking for
 * 'error' and a new attempt can't show a stale one.
 */
type CopyState = { status: 'idle' | 'pending' | 'copied' } | { status: 'error'; error: unknown }

const icons = { idle: Link, pending: LoaderCircle, copied: Check, error: Link }
const iconClass = {
  idle: 'icon',
  pending: 'icon spin',
  copied: 'icon text-success',
  error: 'icon',
}

export function WatchInviteLinkButton({ inviteUrl }: { inviteUrl: string }) {
  const [state, setState] = useState<CopyState>({ status: 'idle' })
  const problemId = useId()
  const { status } = state
  const isCopied = status === 'copied'
  const Icon = icons[status]

  // Settles without rejecting, as the click handler doesn't await it. A missing
  // navigator.clipboard, as on a page without a secure context, throws inside the try too and ends
  // in the error text.
  async function copy(): Promise<void> {
    setState({ status: 'pending' })
    try {
      await navigator.clipboard.writeText(inviteUrl)
      setState({ status: 'copied' })
    } catch (error) {
      setState({ status: 'error', error })
    }
  }
  return (
    <span className="relative">
      <Button
        variant="secondary"
        size="sm"
        className="gap-1.5 px-2.5"
        aria-label={isCopied ? 'Ссылка скопирована. Скопировать снова' : 'Скопировать ссылку'}
        aria-describedby={status === 'error' ? problemId : undefined}
        aria-disabled={status === 'pending'}
        onClick={copy}
      >
        <Icon className={iconClass[status]} />
        <span className="max-sm:hidden">{isCopied ? 'Скопировано' : 'Ссылка'}</span>
      </Button>
      {status === 'error' && (
        <span
          id={problemId}
          role="alert"
          className="menu absolute top-full right-0 mt-2 w-64 p-3 text-sm"
        >
          Не удалось скопировать ссылку: {describeError(state.error)}
        </span>
      )}
    </span>
  )
}
