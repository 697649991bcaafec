/*
 * Adapts a room's message to the chat bubble shared with direct messaging. The sender's display
 * data is worked out once and handed over for both sides of the bubble, while `own` tells the
 * bubble whose message it is.
 */
import { memo } from 'react'
import { staffBadges } from '@/shared/contracts/tables/profiles'
import { ChatBubble } from '@/social/messaging/chat/bubble/chat-bubble'
import { MentionText } from '@/social/messaging/chat/mentions/mention-text'
import { mentionsUser } from '@/social/messaging/chat/mentions/mentions'
import { watchParticipantDisplay } from '../watch-participant'
import type { WatchChatMessage } from './watch-chat-entries'

interface WatchChatMessageRowProps {
  /**
   * The memo compares props by identity, so a changed entry has to be a new object; one altered in
   * place wouldn't be drawn again.
   */
  message: WatchChatMessage
  isFirstInGroup: boolean
  isLastInGroup: boolean
  currentUsername: string | null
}

/** Memoized: a room has hundreds of messages, and renders with every playback update. */
export const WatchChatMessageRow = memo(function WatchChatMessageRow(
  props: WatchChatMessageRowProps,
) {
  const { message, currentUsername } = props
  // Renamed to the field names that the bubble's `message` takes.
  const { id, senderId: sender_id, sender, text: body, timestamp: created_at, own } = message
  const { avatar, name, profilePath } = watchParticipantDisplay(sender)
  return (
    <ChatBubble
      message={{ id, sender_id, body, created_at }}
      isMine={own}
      isFirstInGroup={props.isFirstInGroup}
      isLastInGroup={props.isLastInGroup}
      partnerAvatar={avatar}
      partnerName={name}
      partnerBadges={sender.is_admin ? staffBadges.administrator : []}
      partnerProfilePath={profilePath}
      currentUserAvatar={avatar}
      currentUserName={name}
      currentUserProfilePath={profilePath}
      showOwnAvatar
      showSenderName
      isHighlighted={mentionsUser(body, currentUsername)}
      bodyContent={<MentionText body={body} isMine={own} currentUsername={currentUsername} />}
    />
  )
})
