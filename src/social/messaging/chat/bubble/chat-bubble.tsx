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
  /** Whether the viewer wrote it. */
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
  /** Whether the viewer's own messages have an avatar too. */
  showOwnAvatar?: boolean | undefined
  /** Whether a group of somebody else's messages begins with their name. */
  showSenderName?: boolean | undefined
  /** Marks somebody else's message, say because it mentions the viewer. */
  isHighlighted?: boolean | undefined
  /** Shown in place of the plain body. */
  bodyContent?: ReactNode
  /** Rows of the message's menu (`MessageActionItem`); without any it has none. */
  actions?: ReactNode
}

/** One message of any chat. */
export function ChatBubble(props: ChatBubbleProps) {
  const { message, isMine, isFirstInGroup = true, isLastInGroup = true, actions } = props
  const sender = senderOf(props)
  const hasName = props.showSenderName && !isMine && isFirstInGroup
  const look = clsx('bubble', props.isHighlighted && !isMine && 'marked')
  const avatar = <span className="gap">{isLastInGroup && <SenderAvatar {...sender} />}</span>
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
  return (
    <div
      className={clsx('talk', isMine && 'mine', isFirstInGroup && 'first', isLastInGroup && 'last')}
    >
      {!isMine && avatar}
      {actions ? (
        <MessageMenuTrigger className={look} actions={actions}>
          {content}
        </MessageMenuTrigger>
      ) : (
        <article className={look}>{content}</article>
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

function senderOf(props: ChatBubbleProps): Sender {
  if (props.isMine) {
    const { currentUserName: name = 'Вы', currentUserAvatar: avatar = null } = props
    return { name, avatar, profilePath: props.currentUserProfilePath ?? null }
  }
  const { partnerName: name = 'Пользователь', partnerAvatar: avatar = null } = props
  return { name, avatar, profilePath: props.partnerProfilePath ?? null }
}

function SenderAvatar({ name, avatar, profilePath }: Sender) {
  const picture = <UserAvatar avatar={avatar} name={name} className="w-8" sizes="2rem" />
  if (!profilePath) return picture
  return (
    <Link to={profilePath} aria-label={`Открыть профиль ${name}`} className="block rounded-full">
      {picture}
    </Link>
  )
}

interface SenderLineProps extends Sender {
  color?: NameColorStyle | null | undefined
  badges?: readonly UserBadge[] | undefined
}

function SenderLine({ name, profilePath, color, badges = [] }: SenderLineProps) {
  const ink = <UserName appearance={color}>{name}</UserName>
  return (
    <span className="from">
      {profilePath ? <Link to={profilePath}>{ink}</Link> : ink} <UserBadges badges={badges} />
    </span>
  )
}

/** Lies in the corner of the bubble; the invisible copy keeps the text out of there. */
function MessageTime({ timestamp }: { timestamp: string }) {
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
