import { ChevronDown, Library, LogOut, MessageCircle, Shield, User } from 'lucide-react'
import type { CSSProperties } from 'react'
import { Link } from 'react-router'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { toastError } from '../api/report-error'
import { setupProfilePath } from '../places/return-path'
import { useAuthSession } from '../session/use-auth-session'
import { Button } from '../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../ui/dropdown-menu'
import { avatarFrameOutset } from './avatar-frames'
import { isProfileComplete, profilePath } from './profile-identity'
import { UserAvatar } from './user-avatar'
import { UserBadges } from './user-badges'
import { UserName } from './user-name'

/** The viewer's own corner of the header: signing in, or everything that is theirs. */
export function AccountMenu({ compact = false }: { compact?: boolean }) {
  const { status, user } = useAuthSession()
  if (status === 'guest') {
    return (
      <Button asChild variant="secondary" size={compact ? 'sm' : undefined}>
        <Link to="/login">Войти</Link>
      </Button>
    )
  }
  return user ? <SignedInMenu user={user} compact={compact} /> : null
}

interface SignedInMenuProps {
  user: AccountProfileResponse
  compact: boolean
}

function SignedInMenu({ user, compact }: SignedInMenuProps) {
  const { logout } = useAuthSession()
  const label = user.name || user.username || 'Профиль'
  return (
    <DropdownMenu>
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
        <div className="menu-label">
          <p className="flex items-center gap-2">
            <UserName appearance={user.name_color} className="truncate font-bold">
              {label}
            </UserName>
            <UserBadges badges={user.badges} focusable={false} />
          </p>
          {user.email && <p className="type-meta truncate">{user.email}</p>}
        </div>
        <DropdownMenuSeparator />
        <DropdownMenuItem asChild>
          <Link to={isProfileComplete(user) ? profilePath(user) : setupProfilePath}>
            <User className="icon" />
            Профиль
          </Link>
        </DropdownMenuItem>
        <DropdownMenuItem asChild>
          <Link to="/my-list">
            <Library className="icon" />
            Библиотека
          </Link>
        </DropdownMenuItem>
        <DropdownMenuItem asChild>
          <Link to="/messages">
            <MessageCircle className="icon" />
            Сообщения
          </Link>
        </DropdownMenuItem>
        {user.is_admin && (
          <DropdownMenuItem asChild>
            <Link to="/admin">
              <Shield className="icon" />
              Админка
            </Link>
          </DropdownMenuItem>
        )}
        <DropdownMenuSeparator />
        <DropdownMenuItem className="danger" onSelect={() => logout().catch(toastError)}>
          <LogOut className="icon" />
          Выйти
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** A frame reaches past the avatar; it gets its room from the button, not from its neighbours. */
function AccountAvatar({ user, label }: { user: AccountProfileResponse; label: string }) {
  const room = { '--frame-outset': user.avatar_frame ? avatarFrameOutset : 0 }
  return (
    <span className="mx-[calc(2.25rem*var(--frame-outset))]" style={room as CSSProperties}>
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
