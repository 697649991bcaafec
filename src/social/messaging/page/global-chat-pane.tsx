import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { GlobalChat } from '../global-chat/global-chat'
import { ChatPaneHeader } from './chat-pane-header'

interface GlobalChatPaneProps {
  currentUser: AccountProfileResponse
  onBack: () => void
}

export function GlobalChatPane({ currentUser, onBack }: GlobalChatPaneProps) {
  return (
    <section className="chat" aria-label="Общий чат">
      <ChatPaneHeader
        type="global"
        displayName="Общий чат"
        subtitle="Все пользователи Vantik"
        onBack={onBack}
      />
      <GlobalChat currentUser={currentUser} />
    </section>
  )
}
