/*
 * Lays out the global chat: a header, the messages and the composer. One call of the chat hook
 * feeds both the list and the composer, so what is sent and what is shown come from the same
 * state.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { MessageComposer } from '@/social/messaging/chat/message-composer'
import { GlobalChatMessageList } from '@/social/messaging/global-chat/global-chat-message-list'
import { useGlobalChat } from '@/social/messaging/global-chat/use-global-chat'
import { lockReason } from '@/social/messaging/list-collection'
import { ChatPaneHeader } from './chat-pane-header'

interface GlobalChatPaneProps {
  currentUser: AccountProfileResponse
  onBack: () => void
}

export function GlobalChatPane({ currentUser, onBack }: GlobalChatPaneProps) {
  // Call this once per pane and pass the result down. The list receives the whole of it, while the
  // composer takes the send function, its progress and a lock reason derived from the collection.
  const chat = useGlobalChat()
  return (
    <section className="chat" aria-label="Общий чат">
      <ChatPaneHeader
        type="global"
        displayName="Общий чат"
        subtitle="Все пользователи Vantik"
        onBack={onBack}
      />
      <GlobalChatMessageList currentUser={currentUser} {...chat} />
      <MessageComposer
        kind="global"
        onSend={chat.send}
        isSending={chat.isSending}
        disabledReason={lockReason(chat.collection)}
      />
    </section>
  )
}
