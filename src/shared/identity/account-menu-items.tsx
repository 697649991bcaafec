/*
 * Renders the contents of the signed-in user's menu: name, badges and email, then links, then the
 * sign-out. `AccountMenu` imports this module only when the menu is needed, so static imports of
 * it elsewhere would pull it into their bundle.
 */
import { Library, LogOut, MessageCircle, Shield, User } from 'lucide-react'
import { Link } from 'react-router'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { profilePath } from '@/shared/urls/user-paths'
import { toastError } from '../api/errors/toast-error'
import { useAuthSession } from '../session/use-auth-session'
import { DropdownMenuItem, DropdownMenuSeparator } from '../ui/overlays/dropdown-menu'
import { setupProfilePath } from '../urls/sign-in-redirect'
import { isProfileComplete } from './profile-completion'
import { UserBadges } from './user-badges'
import { UserName } from './user-name'

interface AccountMenuItemsProps {
  user: AccountProfileResponse
  /**
   * The name to show, chosen by the caller so that the menu and its button agree.
   */
  label: string
}

/**
 * The profile link leads to the profile setup if the profile is incomplete or `profilePath` gives
 * no path. The email is left out when empty, and the admin link appears only for admins. The
 * export's name matters: `AccountMenu` looks it up on the loaded module.
 */
export function AccountMenuItems({ user, label }: AccountMenuItemsProps) {
  // `logout` returns a promise. The menu item catches its rejection and shows it as a toast, since
  // nothing else waits for the result.
  const { logout } = useAuthSession()
  return (
    <>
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
        <Link to={(isProfileComplete(user) && profilePath(user)) || setupProfilePath}>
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
    </>
  )
}
