import { Check, X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Link } from 'react-router'
import type {
  FollowRequestResponse,
  SocialUserResponse,
  UserSummaryResponse,
} from '@/shared/contracts/social-graph.contract'
import { profilePath } from '@/shared/identity/display-name'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { FollowButton } from '../actions/follow-button'
import { UnblockButton } from '../actions/unblock-button'
import { useFollowMutations } from '../actions/use-social-action'

/** Somebody in a list of people, with what the viewer can do about them. */
function PersonRow({ user, children }: { user: UserSummaryResponse; children: ReactNode }) {
  const path = profilePath(user)
  return (
    <li className="social-row">
      {path ? (
        <Link to={path}>
          <Person user={user} />
        </Link>
      ) : (
        <span>
          <Person user={user} />
        </span>
      )}
      {children}
    </li>
  )
}

function Person({ user }: { user: UserSummaryResponse }) {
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
  const viewer = useAuthSession().user
  return (
    <PersonRow user={user}>
      {user.id !== viewer?.id && (
        <FollowButton username={user.username} followStatus={user.follow_status} />
      )}
    </PersonRow>
  )
}

export function FollowRequestRow({ request }: { request: FollowRequestResponse }) {
  const { follower } = request
  const { available, pending, accept, reject } = useFollowMutations(follower.username)
  const [given, setGiven] = useState<string>()
  const answers = [
    { label: 'Принять', icon: Check, give: accept },
    { label: 'Отклонить', icon: X, give: reject },
  ]
  return (
    <PersonRow user={follower}>
      {answers.map(({ label, icon: AnswerIcon, give }) => (
        <Button
          key={label}
          variant="ghost"
          size="icon"
          aria-label={label}
          disabled={!available}
          aria-disabled={pending}
          onClick={() => {
            setGiven(label)
            void give()
          }}
        >
          <PendingIcon icon={AnswerIcon} pending={pending && given === label} />
        </Button>
      ))}
    </PersonRow>
  )
}

export function BlockedUserRow({ user }: { user: SocialUserResponse }) {
  return (
    <PersonRow user={user}>
      <UnblockButton username={user.username} />
    </PersonRow>
  )
}
