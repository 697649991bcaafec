import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { useDraft } from '@/shared/drafts/use-draft'
import { ChatInput } from './chat-input'
import type { Sending } from './use-sending'

const { directMessageMaxLength, globalChatMaxLength } = messagingLimits

interface MessageComposerProps {
  sending: Sending
  /** Why nothing can be written now. */
  disabledReason?: string | undefined
}

/** Where messages are written. A text stays with its chat until it is sent off. */
export function MessageComposer({ sending, disabledReason }: MessageComposerProps) {
  const { chat } = sending.outbox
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
          takesFocus
        />
      </div>
    </div>
  )
}
