/*
 * Draws one conversation as a button. The partner gives the name, avatar and badges, the last
 * message gives the text and time, and the caller decides how time is written and what a click
 * does. The row keeps no state, so the unread count and the selection change only with the props.
 */
import { clsx } from 'clsx'
import { useId } from 'react'
import type { ConversationSummaryResponse } from '@/shared/contracts/messaging.contract'
import { displayNameOf } from '@/shared/identity/display-name'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { LiveTime } from '@/shared/ui/text/live-time'
import { ConversationAvatar } from './conversation-avatar'
import { ConversationListButton } from './conversation-list-button'
import { formatUnreadCount } from './unread-count'

interface ConversationRowProps {
  conversation: ConversationSummaryResponse
  /**
   * While it is undefined, the last message isn't marked as the viewer's own.
   */
  currentUserId: string | undefined
  /** Formats the time of the last message. */
  formatTime: (timestamp: string) => string
  variant?: 'default' | 'compact' | undefined
  isSelected?: boolean | undefined
  /**
   * Undefined disables the row.
   */
  onClick: (() => void) | undefined
}

/** A conversation in a list: the partner, the last message and the unread count. */
export function ConversationRow(props: ConversationRowProps) {
  const { conversation, currentUserId, formatTime, variant, isSelected, onClick } = props
  const { partner, last_message, unread_count } = conversation
  const name = displayNameOf(partner)
  // Starts the ids of the text and the count. The button's `aria-label` replaces its content as
  // the accessible name, so a screen reader learns of both through `aria-describedby`. With
  // nothing unread the count isn't drawn, and browsers pass over an id that has no element.
  const id = useId()
  return (
    <ConversationListButton
      ariaLabel={`Открыть переписку с ${name}`}
      title={name}
      describedBy={`${id}text ${id}count`}
      variant={variant}
      isSelected={isSelected}
      onClick={onClick}
      className={clsx(unread_count > 0 && 'unread')}
    >
      <ConversationAvatar type="direct" avatar={partner.avatar} displayName={name} />
      <span className="flex min-w-0 items-center gap-1.5 font-semibold">
        <UserName appearance={partner.name_color} className="truncate">
          {name}
        </UserName>
        <UserBadges badges={partner.badges} focusable={false} />
      </span>
      <LiveTime at={last_message.created_at} format={formatTime} className="type-meta num" />
      <p id={`${id}text`} className="truncate">
        {last_message.sender_id === currentUserId && (
          <span className="text-primary-text">Вы: </span>
        )}
        <bdi>{last_message.body}</bdi>
      </p>
      {unread_count > 0 && (
        <span id={`${id}count`} className="count">
          <span className="sr-only">Непрочитанных: </span>
          {formatUnreadCount(unread_count)}
        </span>
      )}
    </ConversationListButton>
  )
}
