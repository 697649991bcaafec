/*
 * Renders the list rows for people: a shared layout with avatar, name and badges, and three
 * variants that differ in the buttons on the right. The follow and unblock variants hand the
 * username to ready-made buttons. The request variant runs its own accept and reject mutations and
 * remembers which button was pressed, so that the progress icon appears on that one.
 */
import { Check, X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Link } from 'react-router'
import type {
  FollowRequestResponse,
  SocialUserResponse,
  UserSummaryResponse,
} from '@/shared/contracts/social-graph.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { profilePath } from '@/shared/urls/user-paths'
import { FollowButton } from '../actions/follow-button'
import { UnblockButton } from '../actions/unblock-button'
import { useFollowMutations } from '../actions/use-social-action'

/** A user in a list, with buttons on the right. */
function UserRow({ user, children }: { user: UserSummaryResponse; children: ReactNode }) {
  // A user without a profile path still gets a row, but the info sits in a plain span instead of a
  // link. The buttons are siblings of the link, because interactive elements must not be nested
  // inside it.
  const path = profilePath(user)
  return (
    <li className="social-row">
      {path ? (
        <Link to={path}>
          <UserInfo user={user} />
        </Link>
      ) : (
        <span>
          <UserInfo user={user} />
        </span>
      )}
      {children}
    </li>
  )
}

function UserInfo({ user }: { user: UserSummaryResponse }) {
  const { username, name, avatar, badges } = user
  return (
    <>
      <UserAvatar avatar={avatar} name={name ?? undefined} className="w-11" sizes="2.75rem" />
      <b className="flex items-center gap-1.5">
        <UserName className="truncate">{name ?? username ?? 'Без имени'}</UserName>
        <UserBadges badges={badges} focusable={false} />
      </b>
      {username && <span className="type-meta">@{username}</span>}
    </>
  )
}

export function SocialUserRow({ user }: { user: SocialUserResponse }) {
  // The viewer can turn up in somebody else's list, and that row gets no follow button. Without a
  // signed-in user viewer?.id is undefined, so no row counts as the viewer's own.
  const viewer = useAuthSession().user
  return (
    <UserRow user={user}>
      {user.id !== viewer?.id && (
        <FollowButton username={user.username} followStatus={user.follow_status} />
      )}
    </UserRow>
  )
}

export function FollowRequestRow({ request }: { request: FollowRequestResponse }) {
  const { follower } = request
  // One hook call serves both buttons, so pending is true for the pair whichever action is
  // running.
  const { available, pending, accept, reject } = useFollowMutations(follower.username)
  // Holds the label of the last pressed button. It is not cleared afterwards, which does no harm
  // because it is read together with pending.
  const [clicked, setClicked] = useState<string>()
  // The label doubles as the React key, the accessible name and the value compared with clicked,
  // so the labels must differ from each other.
  const actions = [
    { label: 'Принять', icon: Check, run: accept },
    { label: 'Отклонить', icon: X, run: reject },
  ]
  return (
    <UserRow user={follower}>
      {actions.map(({ label, icon: ActionIcon, run }) => (
        <Button
          key={label}
          variant="ghost"
          size="icon"
          aria-label={label}
          disabled={!available}
          aria-disabled={pending}
          onClick={() => {
            // Recorded before the action starts, so the right icon is known once pending turns
            // true. After a press on 'Отклонить' the cross shows progress and the check mark stays
            // as it is.
            setClicked(label)
            void run()
          }}
        >
          <PendingIcon icon={ActionIcon} pending={pending && clicked === label} />
        </Button>
      ))}
    </UserRow>
  )
}

export function BlockedUserRow({ user }: { user: SocialUserResponse }) {
  return (
    <UserRow user={user}>
      <UnblockButton username={user.username} />
    </UserRow>
  )
}
