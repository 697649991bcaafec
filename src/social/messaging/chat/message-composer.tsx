import { describeError } from '@/shared/api/error-texts'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { useDraft } from '@/shared/drafts/use-draft'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { ChatInput } from './chat-input'

const maxLengths = {
  direct: messagingLimits.directMessageMaxLength,
  global: messagingLimits.globalChatMaxLength,
}

interface MessageComposerProps {
  chat: readonly ['global'] | readonly ['direct', username: string]
  /** Settles once the message has arrived. */
  onSend: (body: string, signal: AbortSignal) => Promise<unknown>
  /** Why nothing can be written now. */
  disabledReason?: string | undefined
}

/** Where messages are written. A text stays with its chat until it has been sent. */
export function MessageComposer({ chat, onSend, disabledReason }: MessageComposerProps) {
  const draft = useDraft(['message', ...chat], '')
  const { run, pending, error } = useScopedOperation(JSON.stringify(chat), { showsError: true })

  return (
    <div className="chat-foot">
      <div>
        <ChatInput
          value={draft.value}
          onValueChange={draft.setValue}
          maxLength={maxLengths[chat[0]]}
          onSend={(body) => void run((signal) => draft.send(() => onSend(body, signal)))}
          isSending={pending || draft.isSending}
          disabledReason={disabledReason}
          takesFocus
        />
        {error !== null && (
          <p role="alert" className="error mt-2 px-4">
            {describeError(error)}
          </p>
        )}
      </div>
    </div>
  )
}
