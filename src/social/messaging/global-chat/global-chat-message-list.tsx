/*
 * Fits the global chat into the shared message list. The list handles the collection, the scroll
 * position and the outbox, and calls back for each message with its grouping flags, from which a
 * row is built here.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { MessageList } from '../chat/list/message-list'
import { HashIcon } from '../conversation-list/conversation-avatar'
import { GlobalChatMessageRow } from './global-chat-message-row'
import type { GlobalChat } from './use-global-chat'

/**
 * Picked from the hook's result, so a changed type there surfaces here at compile time.
 */
interface GlobalChatMessageListProps
  extends Pick<GlobalChat, 'collection' | 'isAtEnd' | 'sending' | 'deleteMessage' | 'isDeleting'> {
  currentUser: AccountProfileResponse
}

/**
 * Ownership is decided by comparing the sender's id with the viewer's, not by name.
 */
export function GlobalChatMessageList(props: GlobalChatMessageListProps) {
  const { currentUser, collection, isAtEnd, deleteMessage, isDeleting } = props
  return (
    <MessageList
      collection={collection}
      isAtEnd={isAtEnd}
      sending={props.sending}
      currentUser={currentUser}
      empty={{ icon: HashIcon, text: 'Сообщений пока нет.' }}
    >
      {(message, flags) => (
        <GlobalChatMessageRow
          key={message.id}
          currentUser={currentUser}
          message={message}
          isMine={message.sender_id === currentUser.id}
          {...flags}
          onDelete={deleteMessage}
          isDeleting={isDeleting}
        />
      )}
    </MessageList>
  )
}
