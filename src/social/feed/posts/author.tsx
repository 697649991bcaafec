/*
 * Shows who wrote something, as an avatar or as a line with name, badges and username. Both parts
 * wrap their content in the same link and take the displayed name from `authorName`, so they agree
 * on authors whose profile is incomplete.
 */
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { profilePath } from '@/shared/urls/user-paths'

/**
 * Empty strings count as missing: an empty name with the username "anna" gives "anna", and with
 * neither the general word is used.
 */
export function authorName({ name, username }: Pick<AuthorResponse, 'username' | 'name'>): string {
  return name || username || 'Пользователь'
}

interface AuthorLinkProps {
  username: string | null
  className?: string | undefined
  children: ReactNode
}

/** A link to the author's profile, or plain content if the author has no username. */
function AuthorLink({ username, className, children }: AuthorLinkProps) {
  // Without a path the content keeps its classes in a plain span, so the layout is the same with
  // and without a link.
  const path = profilePath({ username })
  if (!path) return <span className={className}>{children}</span>
  return (
    <Link to={path} className={className}>
      {children}
    </Link>
  )
}

export function AuthorAvatar({ author }: { author: AuthorResponse }) {
  const { username, avatar } = author
  return (
    <AuthorLink username={username} className="self-start rounded-full">
      <UserAvatar avatar={avatar} name={authorName(author)} fallbackSize="md" className="w-full" />
    </AuthorLink>
  )
}

interface AuthorIdentityProps {
  author: AuthorResponse
  /** For `aria-describedby`. */
  id?: string | undefined
}

/** The author's name, badges and username. */
export function AuthorIdentity({ author, id }: AuthorIdentityProps) {
  // The username is shown even if it already stands in for the name; without one the whole part,
  // with its "@", is left out.
  const { username, badges } = author
  return (
    <>
      <AuthorLink username={username} className="min-w-6">
        <b id={id} className="clamp-2">
          <UserName>{authorName(author)}</UserName>
        </b>
      </AuthorLink>
      <UserBadges badges={badges} />
      {username && <span className="type-meta">@{username}</span>}
    </>
  )
}
