/*
 * Renders one notification as a row with avatar, name, label, icon and relative time. The
 * notification's type selects the label and icon, while notificationTarget decides whether the
 * whole row is a link. Unread rows also get a tinted background and a dot.
 */
import { clsx } from 'clsx'
import { Link } from 'react-router'
import type { NotificationResponse } from '@/shared/contracts/notifications.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { formatSocialRelativeTime } from '@/shared/ui/text/format-relative-time'
import { LiveTime } from '@/shared/ui/text/live-time'
import { notificationTypePresentation } from './notification-labels'
import { notificationTarget } from './notification-target'

export function NotificationRow({ notification }: { notification: NotificationResponse }) {
  const { user } = useAuthSession()
  const { actor_name, actor_avatar, created_at, is_read } = notification
  const name = actor_name ?? 'Пользователь'
  const { label, icon: Icon } = notificationTypePresentation[notification.type]
  // The viewer's own username matters only for follow requests, which lead to the viewer's profile
  // instead of the actor's.
  const target = notificationTarget(notification, user?.username ?? null)
  const className = clsx('dialogue', !is_read && 'unread bg-secondary/35')
  const content = (
    <>
      <span className="avatar">
        <UserAvatar
          avatar={actor_avatar}
          name={name}
          className="w-full ring-1 ring-border"
          sizes="2.5rem"
        />
        <Icon className="icon" />
      </span>
      <span>
        <UserName className="font-semibold">{name}</UserName> {label}
      </span>
      {!is_read && <i className="dot bg-primary" />}
      <p>
        <LiveTime at={created_at} format={formatSocialRelativeTime} />
      </p>
    </>
  )
  // With no target the same content and classes go into a plain div, so the row looks alike but
  // can't be clicked through.
  if (target === null) return <div className={className}>{content}</div>
  return (
    <Link to={target} className={className}>
      {content}
    </Link>
  )
}
