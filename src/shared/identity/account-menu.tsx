/*
 * Shows a sign-in link or the account button with its menu, depending on the session. The menu's
 * items are loaded on demand, and until then the dropdown stays closed even though it was
 * requested. The avatar reserves room for its frame through a CSS variable.
 */
import { ChevronDown } from 'lucide-react'
import { type CSSProperties, useState } from 'react'
import { Link, useLocation } from 'react-router'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { useAuthSession } from '../session/use-auth-session'
import { Button } from '../ui/controls/button'
import { onDemand, useOnDemand } from '../ui/on-demand/on-demand'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuTrigger,
} from '../ui/overlays/dropdown-menu'
import { signInPathFrom } from '../urls/sign-in-redirect'
import { avatarFrameOutset } from './avatar-frames'
import { UserAvatar } from './user-avatar'
import { UserName } from './user-name'

/**
 * The dynamic import keeps the items and what only they use out of the initial bundle.
 */
const items = onDemand(() => import('./account-menu-items'))

/** The sign-in link for guests, or the user's menu. */
export function AccountMenu({ compact = false }: { compact?: boolean }) {
  const { status, user } = useAuthSession()
  // Called before the early return, because hooks must run in the same order on every render, also
  // when a guest signs in.
  const signInPath = signInPathFrom(useLocation())
  if (status === 'guest') {
    return (
      <Button asChild variant="secondary" size={compact ? 'sm' : undefined}>
        <Link to={signInPath}>Войти</Link>
      </Button>
    )
  }
  // Without a user and without the status `guest`, nothing is shown, so that no sign-in link
  // appears before the session is known to be a guest's.
  return user ? <SignedInMenu user={user} compact={compact} /> : null
}

interface SignedInMenuProps {
  user: AccountProfileResponse
  compact: boolean
}

function SignedInMenu({ user, compact }: SignedInMenuProps) {
  const [isOpen, setOpen] = useState(false)
  // `isOpen` is what the user asked for, and `loaded` is undefined until the items have arrived.
  // The menu opens once both are there, so it never appears empty.
  const loaded = useOnDemand(items, isOpen, () => setOpen(false))
  // `||` also skips empty strings: with an empty name and the username `mika`, the label is
  // `mika`. In compact mode the button shows no text, so its `aria-label` is the only place for
  // the name.
  const label = user.name || user.username || 'Профиль'
  return (
    <DropdownMenu open={isOpen && loaded !== undefined} onOpenChange={setOpen}>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" className="btn-round px-1.5" aria-label={`Меню профиля: ${label}`}>
          <AccountAvatar user={user} label={label} />
          {!compact && (
            <>
              <UserName
                appearance={user.name_color}
                className="hidden max-w-32 truncate font-extrabold sm:block"
              >
                {user.name || 'Профиль'}
              </UserName>
              <ChevronDown className="icon icon-sm hidden sm:block" />
            </>
          )}
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" sideOffset={8} className="w-55">
        {loaded && <loaded.AccountMenuItems user={user} label={label} />}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** The button has a margin for the avatar's frame, so that it doesn't overlap neighbours. */
function AccountAvatar({ user, label }: { user: AccountProfileResponse; label: string }) {
  // A number without a unit, as `calc` multiplies it by the avatar's width of 2.25rem. Every frame
  // gets the space of the widest one: that is 1.7131 / 2 - 0.5 = 0.35655 of the width, or about
  // 0.8rem on each side. Without a frame the margin is 0. The cast is needed because
  // `CSSProperties` doesn't know custom properties.
  const frameOutset = { '--frame-outset': user.avatar_frame ? avatarFrameOutset : 0 }
  return (
    <span className="mx-[calc(2.25rem*var(--frame-outset))]" style={frameOutset as CSSProperties}>
      <UserAvatar
        avatar={user.avatar}
        frame={user.avatar_frame}
        name={label}
        className="w-9"
        sizes="2.25rem"
        loading="eager"
      />
    </span>
  )
}
