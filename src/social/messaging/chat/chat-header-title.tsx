/*
 * Shows who or what an open chat is with: avatar, name, badges and an optional line below. The
 * same content is wrapped in a link when there is a profile path, and in a plain block when there
 * is none.
 */
import { Link } from 'react-router'
import type { NameColorStyle, UserBadge } from '@/shared/contracts/profiles.contract'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { ConversationAvatar } from '../conversation-list/conversation-avatar'
import './chat.css'

export interface ChatHeaderTitleProps {
  type: 'direct' | 'global'
  displayName: string
  avatar?: string | null | undefined
  badges?: readonly UserBadge[] | undefined
  nameColor?: NameColorStyle | null | undefined
  subtitle?: string | undefined
  profilePath?: string | null | undefined
  avatarClassName?: string | undefined
  headingLevel?: 'h1' | 'h2'
}

/** The avatar and name in the header of an open chat, linked to the partner's profile. */
export function ChatHeaderTitle(props: ChatHeaderTitleProps) {
  const { type, displayName, avatar, badges = [], subtitle, profilePath } = props
  // The capital letter matters: JSX would take a lowercase name for a literal HTML tag instead of
  // this variable.
  const { headingLevel: Heading = 'h2' } = props
  const className = 'group flex min-w-0 items-center gap-3 leading-tight'
  // Badges take focus only when the header isn't a link, since a link must not contain other
  // focusable elements.
  const content = (
    <>
      <ConversationAvatar
        type={type}
        avatar={avatar}
        displayName={displayName}
        className={props.avatarClassName}
      />
      <span className="min-w-0">
        <span className="flex min-w-0 items-center gap-1.5">
          <Heading className="min-w-0 truncate font-bold">
            <UserName appearance={props.nameColor}>{displayName}</UserName>
          </Heading>
          <UserBadges badges={badges} focusable={!profilePath} />
        </span>
        {subtitle && <span className="type-meta block truncate">{subtitle}</span>}
      </span>
    </>
  )
  if (!profilePath) return <div className={className}>{content}</div>
  // The label replaces the content as the link's accessible name, so the subtitle and badges
  // aren't part of that name.
  return (
    <Link to={profilePath} aria-label={`Открыть профиль ${displayName}`} className={className}>
      {content}
    </Link>
  )
}
