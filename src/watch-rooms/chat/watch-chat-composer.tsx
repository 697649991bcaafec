import { describeError } from '@/shared/api/errors/error-messages'
import { messagingLimits } from '@/shared/contracts/tables/messaging'
import { useDraft } from '@/shared/drafts/use-draft'
import { ChatInput } from '@/social/messaging/chat/composer/chat-input'
import type { MentionCandidate } from '@/social/messaging/chat/mentions/mention-suggestions'
import type { WatchPerson } from '../watch-participant'
import type { WatchChatProps } from './watch-chat-panel'

interface WatchChatComposerProps
  extends Pick<WatchChatProps, 'chat' | 'isConnected' | 'participants'> {
  /** Called with null once a message was sent. */
  onProblem: (problem: string | null) => void
}

/** The text field is cleared only when the message was written to the socket. */
export function WatchChatComposer(props: WatchChatComposerProps) {
  const { chat, isConnected, participants, onProblem } = props
  const { value: text, setValue: setText } = useDraft(['message', ...chat.outbox.chat], '')

  function send(body: string): void {
    try {
      const isSent = chat.sendMessage(body)
      if (isSent) setText('')
      onProblem(isSent ? null : 'Соединение с комнатой потеряно. Попробуйте ещё раз.')
    } catch (error) {
      onProblem(describeError(error))
    }
  }

  return (
    <ChatInput
      value={text}
      onValueChange={setText}
      maxLength={messagingLimits.watchChatMaxLength}
      onSend={send}
      // Only disables sending: the viewer can write while the connection is lost or the history couldn't be refetched.
      isSending={!isConnected || chat.historyState.status !== 'ready'}
      disabledReason={chat.historyVersion === 0 ? 'История чата пока недоступна' : undefined}
      mentionUsers={mentionCandidates(participants, chat.messages)}
    />
  )
}

/** The room's participants, then others who appear in the chat. */
function mentionCandidates(
  participants: readonly WatchPerson[],
  messages: WatchChatProps['chat']['messages'],
): MentionCandidate[] {
  const chatUsers = messages.map((entry) => (entry.type === 'message' ? entry.sender : entry.user))
  const candidates = new Map<string, MentionCandidate>()
  for (const { id, username, name } of [...participants, ...chatUsers]) {
    if (username !== null && !candidates.has(id)) candidates.set(id, { id, username, name })
  }
  return [...candidates.values()]
}
