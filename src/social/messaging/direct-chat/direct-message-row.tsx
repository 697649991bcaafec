/*
 * Turns one direct message into a chat bubble. The sender's id is compared with the current user's
 * to tell whose message it is, and only the viewer's own messages get a delete item, which hands
 * the message id back to the parent.
 */
import { memo } from 'react'
import type {
  ConversationMessageResponse,
  ConversationPartnerResponse,
} from '@/shared/contracts/messaging.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { profilePath } from '@/shared/urls/user-paths'
import { ChatBubble } from '../chat/bubble/chat-bubble'
import { DeleteMessageItem } from '../chat/bubble/message-menu-items'
import { areRowPropsEqual } from '../chat/list/are-row-props-equal'

interface DirectMessageRowProps {
  currentUser: AccountProfileResponse
  /**
   * Null while the partner isn't known. The avatar is then undefined, but the name still comes
   * from `displayName`.
   */
  partner: ConversationPartnerResponse | null
  /** The partner's name. */
  displayName: string
  message: ConversationMessageResponse
  isFirstInGroup: boolean
  isLastInGroup: boolean
  onDelete: (messageId: string) => void
  /**
   * The list passes the same value to each row, so while it is true the delete item is disabled in
   * all of them.
   */
  isDeleting: boolean
}

/** Memoized: a long conversation has hundreds of rows. */
export const DirectMessageRow = memo(function DirectMessageRow(props: DirectMessageRowProps) {
  const { currentUser, partner, message } = props
  // Compared by id, because a username may change during a conversation.
  const isMine = message.sender_id === currentUser.id
  return (
    <ChatBubble
      message={message}
      isMine={isMine}
      isFirstInGroup={props.isFirstInGroup}
      isLastInGroup={props.isLastInGroup}
      partnerAvatar={partner?.avatar}
      partnerName={props.displayName}
      partnerProfilePath={profilePath(partner)}
      currentUserAvatar={currentUser.avatar}
      currentUserName={displayNameOf(currentUser, 'Вы')}
      currentUserProfilePath={profilePath(currentUser)}
      showOwnAvatar
      actions={
        isMine && (
          <DeleteMessageItem
            disabled={props.isDeleting}
            onSelect={() => props.onDelete(message.id)}
          />
        )
      }
    />
  )
}, areRowPropsEqual)
