/*
 * Draws an own message from the outbox as a chat bubble with its delivery state below, and hands a
 * retry back to the sending hook.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { profilePath } from '@/shared/urls/user-paths'
import { ChatBubble } from '../bubble/chat-bubble'
import { DeliveryStatus } from './delivery-status'
import { deliveryOf, type OutgoingMessage } from './use-outbox'
import type { MessageSending } from './use-send-message'

interface OutgoingMessageRowProps {
  message: OutgoingMessage
  sending: MessageSending
  currentUser: AccountProfileResponse
  isFirstInGroup: boolean
  isLastInGroup: boolean
}

/** A message of the outbox, drawn like the others. */
export function OutgoingMessageRow(props: OutgoingMessageRowProps) {
  const { message, sending, currentUser, isFirstInGroup, isLastInGroup } = props
  // `deliveryOf` never gives "confirmed", so a status line shows for as long as the row exists. A
  // message with neither `isSending` nor a problem counts as uncertain and offers a retry, which
  // first checks whether an earlier attempt has arrived.
  return (
    // It is announced once it has arrived.
    <div aria-live="off">
      <ChatBubble
        message={message}
        isMine
        isFirstInGroup={isFirstInGroup}
        isLastInGroup={isLastInGroup}
        currentUserAvatar={currentUser.avatar}
        currentUserName={displayNameOf(currentUser, 'Вы')}
        currentUserProfilePath={profilePath(currentUser)}
        showOwnAvatar
      />
      <DeliveryStatus
        delivery={deliveryOf(message)}
        isLast={isLastInGroup}
        onRetry={() => sending.retry(message)}
      />
    </div>
  )
}
