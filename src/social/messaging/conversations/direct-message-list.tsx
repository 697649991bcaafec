/*
 * Shows the messages of a direct conversation as bubbles, with a button for older ones above its
 * own loading state. The conversation's data and actions come in as props, and `MessageList` calls
 * the function below for a message and its flags. That function adds what both people look like
 * and, for the viewer's own messages, a way to delete them.
 */
import { MessageCircle } from 'lucide-react'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/button'
import { ChatBubble } from '../chat/chat-bubble'
import { DeleteItem } from '../chat/message-action-item'
import { MessageList } from '../chat/message-list'
import { displayNameOf, profileRouteOf } from '../person'
import type { DirectConversation } from './use-direct-conversation'

/**
 * Taken from `DirectConversation`, so a change of these members there shows up here as a type
 * error.
 */
interface DirectMessageListProps
  extends Pick<
    DirectConversation,
    'deleteMessage' | 'isDeleting' | 'history' | 'collection' | 'partner'
  > {
  currentUser: AccountProfileResponse
  /** What the partner is called here. */
  displayName: string
  emptyDescription: string
}

export function DirectMessageList(props: DirectMessageListProps) {
  const { currentUser, collection, partner, deleteMessage, isDeleting } = props
  return (
    <MessageList
      collection={collection}
      currentUserId={currentUser.id}
      empty={{ icon: MessageCircle, text: props.emptyDescription }}
      history={<OlderMessages {...props.history} />}
    >
      {(message, flags) => {
        // Decides the bubble's side of the talk and also whether it gets a delete action: for the
        // partner's messages `actions` is false.
        const isMine = message.sender_id === currentUser.id
        return (
          <ChatBubble
            key={message.id}
            message={message}
            isMine={isMine}
            {...flags}
            partnerAvatar={partner?.avatar}
            partnerName={props.displayName}
            partnerProfilePath={profileRouteOf(partner?.username ?? null)}
            currentUserAvatar={currentUser.avatar}
            currentUserName={displayNameOf(currentUser, 'Вы')}
            currentUserProfilePath={profileRouteOf(currentUser.username)}
            showOwnAvatar
            actions={
              isMine && (
                <DeleteItem disabled={isDeleting} onSelect={() => deleteMessage(message.id)} />
              )
            }
          />
        )
      }}
    </MessageList>
  )
}

/**
 * Draws nothing once there is no more history. The button is disabled during a load, so a second
 * click can't start another.
 */
function OlderMessages({ hasMore, isLoading, loadMore }: DirectConversation['history']) {
  if (!hasMore) return null
  return (
    <Button variant="ghost" className="mx-auto" disabled={isLoading} onClick={loadMore}>
      {isLoading ? 'Загружаем историю…' : 'Предыдущие сообщения'}
    </Button>
  )
}
