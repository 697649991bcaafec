/*
 * Draws the global chat as a row with the same button and avatar components that the conversation
 * list provides, using fixed labels instead of data from the server.
 */
import { ConversationAvatar } from '../conversation-list/conversation-avatar'
import { ConversationListButton } from '../conversation-list/conversation-list-button'
import { globalChatMembers, globalChatName } from './global-chat-labels'

interface GlobalChatEntryProps {
  ariaLabel?: string
  variant?: 'default' | 'compact'
  isSelected?: boolean
  onClick: () => void
}

/** The first row of every list of conversations. */
export function GlobalChatEntry({ ariaLabel = globalChatName, ...button }: GlobalChatEntryProps) {
  return (
    <ConversationListButton {...button} ariaLabel={ariaLabel} title={globalChatName}>
      <ConversationAvatar type="global" displayName={globalChatName} />
      <span className="font-semibold">{globalChatName}</span>
      <span />
      <p className="truncate">{globalChatMembers}</p>
    </ConversationListButton>
  )
}
