/*
 * Draws the top bar of the floating panel. With a chat selected the left side is a back button,
 * otherwise a plain icon; the close button is there in both cases. PanelTitle receives the same
 * props and picks the title: the global chat, the direct partner or a general heading with the
 * unread count.
 */
import { ArrowLeft, MessageCircle, X } from 'lucide-react'
import type { ConversationSummaryResponse } from '@/shared/contracts/messaging.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { Button } from '@/shared/ui/controls/button'
import { profilePath } from '@/shared/urls/user-paths'
import { ChatHeaderTitle } from '../chat/chat-header-title'
import { formatUnreadCount } from '../conversation-list/unread-count'
import { globalChatMembers, globalChatName } from '../global-chat/global-chat-labels'
import type { QuickChatSelection } from './quick-chat'

interface FloatingPanelHeaderProps {
  /**
   * Null while the panel shows the list.
   */
  activeChat: QuickChatSelection | null
  /**
   * The widget finds it among the loaded conversations by username, so it can be null although a
   * direct chat is active.
   */
  activeConversation: ConversationSummaryResponse | null
  unreadCount: number
  onBack: () => void
  onClose: () => void
}

export function FloatingPanelHeader(props: FloatingPanelHeaderProps) {
  return (
    <header className="chat-head">
      {props.activeChat ? (
        <Button
          variant="ghost"
          size="icon"
          aria-label="Вернуться к чатам"
          title="Назад"
          onClick={props.onBack}
        >
          <ArrowLeft className="icon" />
        </Button>
      ) : (
        <MessageCircle className="icon ml-2" />
      )}
      <PanelTitle {...props} />
      <Button
        variant="ghost"
        size="icon"
        className="ml-auto"
        aria-label="Закрыть сообщения"
        title="Закрыть"
        onClick={props.onClose}
      >
        <X className="icon" />
      </Button>
    </header>
  )
}

function PanelTitle({ activeChat, activeConversation, unreadCount }: FloatingPanelHeaderProps) {
  // Decided by the type alone, since the global chat comes without a conversation summary.
  if (activeChat?.type === 'global') {
    return (
      <ChatHeaderTitle
        type="global"
        displayName={globalChatName}
        subtitle={globalChatMembers}
        avatarClassName="w-9"
      />
    )
  }
  // Rests on the conversation, not on activeChat. A direct chat whose conversation isn't in the
  // loaded list falls through to the general heading, while the back button beside it is already
  // shown.
  if (activeConversation) {
    const { partner } = activeConversation
    return (
      <ChatHeaderTitle
        type="direct"
        displayName={displayNameOf(partner)}
        avatar={partner.avatar}
        badges={partner.badges}
        nameColor={partner.name_color}
        subtitle={partner.username ? `@${partner.username}` : undefined}
        profilePath={profilePath(partner)}
        avatarClassName="w-9"
      />
    )
  }
  // Also the title of the list itself. With an unread count of 0 the heading stands alone.
  return (
    <div className="min-w-0 leading-tight wrap-anywhere hyphens-auto">
      <h2 className="font-bold">Сообщения</h2>
      {unreadCount > 0 && (
        <span className="type-meta">Непрочитанных: {formatUnreadCount(unreadCount)}</span>
      )}
    </div>
  )
}
