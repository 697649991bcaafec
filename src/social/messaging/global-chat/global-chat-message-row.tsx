/*
 * Shows one global chat message as a bubble with the sender's name, avatar and badges, and with
 * the menu action that fits the viewer. Own messages can be deleted through the callback from the
 * list, while those of others can be reported from the row itself. A mention of the viewer
 * highlights the bubble, except in the viewer's own messages. The row rerenders only when
 * areRowPropsEqual finds its props different or its own hooks change.
 */
import { Flag } from 'lucide-react'
import { memo } from 'react'
import { withoutToast } from '@/shared/api/http/request-options'
import type { GlobalChatMessageResponse } from '@/shared/contracts/messaging.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import { profilePath } from '@/shared/urls/user-paths'
import { ChatBubble } from '../chat/bubble/chat-bubble'
import { DeleteMessageItem, MessageActionItem } from '../chat/bubble/message-menu-items'
import { areRowPropsEqual } from '../chat/list/are-row-props-equal'
import { MentionText } from '../chat/mentions/mention-text'
import { mentionsUser } from '../chat/mentions/mentions'
import { reportGlobalChatMessage } from './global-chat-api'

interface GlobalChatMessageRowProps {
  currentUser: AccountProfileResponse
  message: GlobalChatMessageResponse
  isMine: boolean
  isFirstInGroup: boolean
  isLastInGroup: boolean
  /**
   * Takes the id, so that one function can serve all rows instead of a new closure for each.
   */
  onDelete: (messageId: string) => void
  /**
   * Disables the delete item of the row while a deletion is pending.
   */
  isDeleting: boolean
}

/** Memoized: a busy chat gets a message every few seconds. */
export const GlobalChatMessageRow = memo(function GlobalChatMessageRow(
  props: GlobalChatMessageRowProps,
) {
  const { currentUser, message, isMine, isFirstInGroup, isLastInGroup } = props
  const { sender_name: name, sender_username: username, body } = message
  const { report, isReporting } = useMessageReport(message.id)
  // An admin cannot report another admin, but can report an ordinary user, and an ordinary user
  // can report an admin. Nobody reports their own message. When this is false for a message of
  // somebody else, the bubble gets no action.
  const mayReport = !isMine && !(currentUser.is_admin && message.sender_is_admin)
  return (
    <ChatBubble
      message={message}
      isMine={isMine}
      isFirstInGroup={isFirstInGroup}
      isLastInGroup={isLastInGroup}
      partnerAvatar={message.sender_avatar}
      partnerName={displayNameOf({ name, username })}
      partnerNameColor={message.sender_name_color}
      partnerBadges={message.sender_badges}
      partnerProfilePath={profilePath({ username })}
      currentUserAvatar={currentUser.avatar}
      currentUserName={displayNameOf(currentUser, 'Вы')}
      currentUserProfilePath={profilePath(currentUser)}
      showOwnAvatar
      showSenderName
      isHighlighted={!isMine && mentionsUser(body, currentUser.username)}
      bodyContent={
        <MentionText body={body} isMine={isMine} currentUsername={currentUser.username} />
      }
      actions={
        isMine ? (
          <DeleteMessageItem
            disabled={props.isDeleting}
            onSelect={() => props.onDelete(message.id)}
          />
        ) : (
          mayReport && (
            <MessageActionItem
              icon={Flag}
              variant="warning"
              disabled={isReporting}
              onSelect={report}
            >
              Пожаловаться
            </MessageActionItem>
          )
        )
      }
    />
  )
}, areRowPropsEqual)

/** Belongs to the row, since the menu unmounts when an item is selected. */
function useMessageReport(messageId: string) {
  const session = useAuthSession()
  const userId = session.user?.id
  // The key ties the pending state to one viewer and one message. Without a signed-in user there
  // is no key.
  const { run, pending } = useScopedOperation(
    userId === undefined ? null : JSON.stringify([userId, messageId]),
  )
  const report = () =>
    void run(
      async (signal) => {
        // Checks the session against the user id from the render that created this callback,
        // before anything is sent.
        requireSessionUser(session, userId)
        await reportGlobalChatMessage(messageId, withoutToast({ signal }))
      },
      () => toast.success('Жалоба отправлена'),
    )
  // The pending flag disables the menu item, so reopening the menu during a request offers no
  // second report.
  return { report, isReporting: pending }
}
