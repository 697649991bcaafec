import { useEffect, useRef, useState } from 'react'
import { describeError } from '@/shared/api/error-texts'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { ChatInput } from './chat-input'

const maxLengths = {
  direct: messagingLimits.directMessageMaxLength,
  global: messagingLimits.globalChatMaxLength,
}

type ComposerStatus = { name: 'idle' | 'sending' } | { name: 'failed'; error: unknown }

interface MessageComposerProps {
  kind: keyof typeof maxLengths
  /** Settles once the message has arrived. */
  onSend: (body: string, signal: AbortSignal) => Promise<unknown>
  /** Why nobody can write now. */
  disabledReason?: string | undefined
}

/** Where messages are written. A text leaves the field only when it has been sent. */
export function MessageComposer(props: MessageComposerProps) {
  const [text, setText] = useState('')
  const [status, setStatus] = useState<ComposerStatus>({ name: 'idle' })
  const running = useRef<AbortController>(null)
  useEffect(() => () => running.current?.abort(), [])

  async function send(body: string): Promise<void> {
    if (running.current) return
    const own = new AbortController()
    running.current = own
    setStatus({ name: 'sending' })
    try {
      await props.onSend(body, own.signal)
      if (own.signal.aborted) return
      setText('')
      setStatus({ name: 'idle' })
    } catch (error) {
      if (!own.signal.aborted) setStatus({ name: 'failed', error })
    } finally {
      running.current = null
    }
  }

  return (
    <div className="chat-foot">
      <div>
        <ChatInput
          value={text}
          onValueChange={setText}
          maxLength={maxLengths[props.kind]}
          onSend={send}
          isSending={status.name === 'sending'}
          disabledReason={props.disabledReason}
        />
        {status.name === 'failed' && (
          <p role="alert" className="error mt-2 px-4">
            {describeError(status.error)}
          </p>
        )}
      </div>
    </div>
  )
}
