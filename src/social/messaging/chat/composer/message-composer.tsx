import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { useDraft } from '@/shared/drafts/use-draft'
import type { MessageSending } from '../outbox/use-send-message'
import { ChatInput } from './chat-input'

const { directMessageMaxLength, globalChatMaxLength } = messagingLimits

interface MessageComposerProps {
  sending: MessageSending
  /** Disables the text field, and is shown in it. */
  disabledReason?: string | undefined
}

/** The text field of a chat. Its draft is kept until the message is sent, and restored when the server rejects it. */
export function MessageComposer({ sending, disabledReason }: MessageComposerProps) {
  const { outbox, rejection } = sending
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
        {rejection !== null && (
          <p role="alert" className="error mt-2 px-4">
            {rejection}
          </p>
        )}
      </div>
    </div>
  )
}
