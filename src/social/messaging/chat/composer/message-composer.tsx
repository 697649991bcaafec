import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { useDraft } from '@/shared/drafts/use-draft'
import type { MessageSending } from '../outbox/use-send-message'
import { ChatInput } from './chat-input'

const { directMessageMaxLength, globalChatMaxLength } = messagingLimits

interface MessageComposerProps {
  sending: MessageSending
  /** Why nothing can be written now. */
  disabledReason?: string | undefined
}

/** Where messages are written. A text stays with its chat until it is sent off, and comes back when it is refused. */
export function MessageComposer({ sending, disabledReason }: MessageComposerProps) {
  const { outbox, refusal } = sending
  const { chat } = outbox
  const draft = useDraft(['message', ...chat], '')
  return (
    <div className="chat-foot">
      <div>
        <ChatInput
          value={draft.value}
          onValueChange={draft.setValue}
          maxLength={chat[0] === 'direct' ? directMessageMaxLength : globalChatMaxLength}
          onSend={(text) => void draft.send(async () => sending.send(text))}
          disabledReason={disabledReason}
          shouldAutofocus
        />
        {refusal !== null && (
          <p role="alert" className="error mt-2 px-4">
            {refusal}
          </p>
        )}
      </div>
    </div>
  )
}
