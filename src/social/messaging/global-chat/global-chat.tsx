/*
 * Puts the message list above the composer of the global chat. The composer gets a reason to be
 * disabled for as long as the messages are not ready.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { MessageComposer } from '../chat/composer/message-composer'
import { composerDisabledReason } from '../list-collection'
import { GlobalChatMessageList } from './global-chat-message-list'
import { useGlobalChat } from './use-global-chat'

export function GlobalChat({ currentUser }: { currentUser: AccountProfileResponse }) {
  // Called once here, so that the list and the composer share one outbox.
  const chat = useGlobalChat()
  return (
    <>
      <GlobalChatMessageList currentUser={currentUser} {...chat} />
      <MessageComposer
        sending={chat.sending}
        disabledReason={composerDisabledReason(chat.collection)}
      />
    </>
  )
}
