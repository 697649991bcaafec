import { ConversationAvatar } from '../conversations/conversation-avatar'
import { ConversationListButton } from '../conversations/conversation-list-button'

interface GlobalChatEntryProps {
  ariaLabel?: string
  variant?: 'default' | 'compact'
  isSelected?: boolean
  onClick: () => void
}

/** The way to the global chat; it leads every list of conversations. */
export function GlobalChatEntry({ ariaLabel = 'Общий чат', ...button }: GlobalChatEntryProps) {
  return (
    <ConversationListButton {...button} ariaLabel={ariaLabel} title="Общий чат">
      <ConversationAvatar type="global" displayName="Общий чат" />
      <span className="font-semibold">Общий чат</span>
      <span />
      <p className="truncate">Все пользователи Vantik</p>
    </ConversationListButton>
  )
}
