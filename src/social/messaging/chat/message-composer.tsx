import { describeError } from '@/shared/api/error-texts'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { trimText } from '@/shared/contracts/tables/text'
import { useDraft } from '@/shared/drafts/use-draft'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { ChatInput } from './chat-input'

const maxLengths = {
  direct: messagingLimits.directMessageMaxLength,
  global: messagingLimits.globalChatMaxLength,
}

interface MessageComposerProps {
  /** People may change their usernames, so a text belongs to the id. It's null until that is known. */
  chat: readonly ['global'] | readonly ['direct', partnerId: string | null]
  /** Settles once the message has arrived. */
  onSend: (body: string, signal: AbortSignal) => Promise<unknown>
  /** Why nothing can be written now. */
  disabledReason?: string | undefined
}

/**
 * Where messages are written. A text stays with its chat until it has arrived. What is sent meanwhile is a message of
 * its own, and follows it.
 */
export function MessageComposer({ chat, onSend, disabledReason }: MessageComposerProps) {
  const draft = useDraft(['message', ...chat], '')
  const { run, error } = useScopedOperation(JSON.stringify(chat), { showsError: true })
  const send = () => {
    if (draft.isSending) draft.sendNext()
    else void run((signal) => draft.send((text) => onSend(trimText(text), signal)))
    // The next message begins with a word of its own, also for a phone's keyboard, which completes words.
    draft.setValue((text) => (/\s$/.test(text) ? text : `${text} `))
  }

  return (
    <div className="chat-foot">
      <div>
        <ChatInput
          value={draft.value}
          onValueChange={draft.setValue}
          next={draft.isSending ? draft.next : draft.value}
          maxLength={maxLengths[chat[0]]}
          onSend={send}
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
