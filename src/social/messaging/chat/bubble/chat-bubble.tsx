/*
 * Renders one chat message as a row: the bubble with its text and time, and the sender's avatar at
 * one side. The props describe both the partner and the current user; `isMine` decides once which
 * of them is the sender, and the avatar, the visible name and the hidden name all work from that
 * result. The place in a group then decides what is shown: a name belongs to the first message, an
 * avatar to the last. With `actions` the bubble becomes a menu trigger, otherwise it is a plain
 * article.
 */
import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import type { NameColorStyle, UserBadge } from '@/shared/contracts/profiles.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { useLiveText } from '@/shared/ui/text/use-live-text'
import { formatMessageTime } from '../list/message-time'
import { MessageMenuTrigger } from './message-menu-trigger'
import '../chat.css'

interface ChatBubbleProps {
  message: { id: string; sender_id: string; body: string; created_at: string }
  isMine: boolean
  isFirstInGroup?: boolean | undefined
  isLastInGroup?: boolean | undefined
  partnerAvatar?: string | null | undefined
  partnerName?: string | undefined
  partnerNameColor?: NameColorStyle | null | undefined
  partnerBadges?: readonly UserBadge[] | undefined
  partnerProfilePath?: string | null | undefined
  currentUserAvatar?: string | null | undefined
  currentUserName?: string | undefined
  currentUserProfilePath?: string | null | undefined
  showOwnAvatar?: boolean | undefined
  /** Shows the sender's name above the first message of a group. */
  showSenderName?: boolean | undefined
  /** Highlights a message that mentions the viewer. */
  isHighlighted?: boolean | undefined
  /** Replaces the plain text. */
  bodyContent?: ReactNode
  /** Menu items (`MessageActionItem`). Without any there is no menu. */
  actions?: ReactNode
}

/** A message of any chat. */
export function ChatBubble(props: ChatBubbleProps) {
  // Both flags default to true, so a message without them counts as a whole group of its own and
  // gets an avatar.
  const { message, isMine, isFirstInGroup = true, isLastInGroup = true, actions } = props
  const sender = senderOf(props)
  // Own messages never show a name line, even when `showSenderName` is set.
  const hasName = props.showSenderName && !isMine && isFirstInGroup
  const bubbleClass = clsx('bubble', props.isHighlighted && !isMine && 'marked')
  // The wrapper is rendered for each message of the group and only its content depends on
  // `isLastInGroup`, so the row has the same elements with and without an avatar.
  const avatar = <span className="gap">{isLastInGroup && <SenderAvatar {...sender} />}</span>
  // The sender's name is in the content either way, since without the visible line a screen reader
  // couldn't tell who is speaking. `bodyContent` gives way to the plain body only when it is null
  // or undefined.
  const content = (
    <>
      {hasName ? (
        <SenderLine {...sender} color={props.partnerNameColor} badges={props.partnerBadges} />
      ) : (
        <span className="sr-only">{sender.name}: </span>
      )}
      <span dir="auto">{props.bodyContent ?? message.body}</span>
      <MessageTime timestamp={message.created_at} />
    </>
  )
  // The partner's avatar comes before the bubble in the document, the viewer's own after it, and
  // that one only with `showOwnAvatar`.
  return (
    <div
      className={clsx('talk', isMine && 'mine', isFirstInGroup && 'first', isLastInGroup && 'last')}
    >
      {!isMine && avatar}
      {actions ? (
        <MessageMenuTrigger className={bubbleClass} actions={actions}>
          {content}
        </MessageMenuTrigger>
      ) : (
        <article className={bubbleClass}>{content}</article>
      )}
      {isMine && props.showOwnAvatar && avatar}
    </div>
  )
}

interface Sender {
  name: string
  avatar: string | null
  profilePath: string | null
}

/**
 * The defaults replace only undefined. An empty name stays empty and doesn't become the general
 * word.
 */
function senderOf(props: ChatBubbleProps): Sender {
  if (props.isMine) {
    const { currentUserName: name = 'Вы', currentUserAvatar: avatar = null } = props
    return { name, avatar, profilePath: props.currentUserProfilePath ?? null }
  }
  const { partnerName: name = 'Пользователь', partnerAvatar: avatar = null } = props
  return { name, avatar, profilePath: props.partnerProfilePath ?? null }
}

function SenderAvatar({ name, avatar, profilePath }: Sender) {
  const image = <UserAvatar avatar={avatar} name={name} className="w-8" sizes="2rem" />
  if (!profilePath) return image
  return (
    <Link to={profilePath} aria-label={`Открыть профиль ${name}`} className="block rounded-full">
      {image}
    </Link>
  )
}

interface SenderLineProps extends Sender {
  color?: NameColorStyle | null | undefined
  badges?: readonly UserBadge[] | undefined
}

function SenderLine({ name, profilePath, color, badges = [] }: SenderLineProps) {
  const text = <UserName appearance={color}>{name}</UserName>
  return (
    <span className="from">
      {profilePath ? <Link to={profilePath}>{text}</Link> : text} <UserBadges badges={badges} />
    </span>
  )
}

/** Absolutely positioned in the bubble's corner. The invisible copy reserves its space in the text. */
function MessageTime({ timestamp }: { timestamp: string }) {
  // One value feeds both copies below, so the reserved space is as wide as the visible time.
  const time = useLiveText(() => formatMessageTime(timestamp))
  return (
    <>
      <span className="room" aria-hidden="true">
        {time}
      </span>
      <time dateTime={timestamp}>{time}</time>
    </>
  )
}
