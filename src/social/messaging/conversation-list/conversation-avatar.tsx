/*
 * Draws the round picture of a conversation: the partner's own avatar for a direct one, a hash
 * sign for the global one. Both branches share one class string, so a caller's `className` sizes
 * either.
 */
import { clsx } from 'clsx'
import { Hash as HashIcon } from 'lucide-react'
import { UserAvatar } from '@/shared/identity/user-avatar'

export { HashIcon }

interface ConversationAvatarProps {
  type: 'direct' | 'global'
  avatar?: string | null | undefined
  displayName: string
  /** Sets the width. */
  className?: string | undefined
}

/** Grows a little when the row or link around it is hovered (Tailwind's `group`). */
export function ConversationAvatar(props: ConversationAvatarProps) {
  const className = clsx(
    'shrink-0 shadow-sm ring-1 ring-border transition-transform duration-200 group-hover:scale-105',
    props.className,
  )
  if (props.type === 'direct') {
    // A missing avatar becomes null here, so `UserAvatar` gets a string or null.
    const { avatar = null, displayName } = props
    return <UserAvatar avatar={avatar} name={displayName} className={className} sizes="3rem" />
  }
  return (
    <span className={clsx('avatar', className)} aria-hidden="true">
      <b>
        <HashIcon className="size-1/2" strokeWidth={2.5} />
      </b>
    </span>
  )
}
