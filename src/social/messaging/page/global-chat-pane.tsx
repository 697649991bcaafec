/*
 * Puts the shared chat header above GlobalChat, which receives only the current user. The header
 * gets its name and subtitle from the global chat labels and, unlike that of a direct chat, no
 * actions.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { GlobalChat } from '../global-chat/global-chat'
import { globalChatMembers, globalChatName } from '../global-chat/global-chat-labels'
import { ChatPaneHeader } from './chat-pane-header'

interface GlobalChatPaneProps {
  currentUser: AccountProfileResponse
  onBack: () => void
}

export function GlobalChatPane({ currentUser, onBack }: GlobalChatPaneProps) {
  return (
    <section className="chat" aria-label={globalChatName}>
      <ChatPaneHeader
        type="global"
        displayName={globalChatName}
        subtitle={globalChatMembers}
        onBack={onBack}
      />
      <GlobalChat currentUser={currentUser} />
    </section>
  )
}
