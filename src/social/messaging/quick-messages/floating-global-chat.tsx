/*
 * Puts the global chat's message list above a composer, with one useGlobalChat result behind both:
 * the list receives all of it, the composer send, isSending and a disabled reason worked out from
 * the collection.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { MessageComposer } from '../chat/message-composer'
import { GlobalChatMessageList } from '../global-chat/global-chat-message-list'
import { useGlobalChat } from '../global-chat/use-global-chat'
import { lockReason } from '../list-collection'

export function FloatingGlobalChat({ currentUser }: { currentUser: AccountProfileResponse }) {
  const chat = useGlobalChat()
  return (
    <>
      <GlobalChatMessageList currentUser={currentUser} {...chat} />
      <MessageComposer
        kind="global"
        onSend={chat.send}
        isSending={chat.isSending}
        disabledReason={lockReason(chat.collection)}
      />
    </>
  )
}
