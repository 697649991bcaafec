/*
 * Offers a dropdown with a link to the partner's profile and an item that opens a confirmation for
 * blocking or unblocking. Selecting that item changes nothing on the server by itself; it only
 * opens the dialog, which gets the name and the current state.
 */
import { EllipsisVertical, ShieldCheck, User } from 'lucide-react'
import { useState } from 'react'
import { Link } from 'react-router'
import { Button } from '@/shared/ui/controls/button'
import { BanIcon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { profilePath } from '@/shared/urls/user-paths'
import { BlockConfirmation } from '@/social/profiles/actions/block-confirmation'

interface ChatActionsProps {
  /**
   * Null while no partner name is available. The block item is then disabled and the dialog is not
   * rendered.
   */
  username: string | null
  isBlocked: boolean
}

/** The menu in the header of a direct chat: open the partner's profile, block or unblock them. */
export function ChatActions({ username, isBlocked }: ChatActionsProps) {
  // Kept outside the menu, as is the dialog, because the menu content unmounts when an item is
  // selected and would take the dialog with it.
  const [isConfirming, setConfirming] = useState(false)
  const BlockIcon = isBlocked ? ShieldCheck : BanIcon
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" size="icon" aria-label="Действия с чатом">
            <EllipsisVertical className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end" className="min-w-[min(14rem,100vw-1.5rem)]">
          <ProfileItem to={profilePath({ username })} />
          <DropdownMenuSeparator />
          <DropdownMenuItem
            className={isBlocked ? undefined : 'danger'}
            disabled={username === null}
            onSelect={() => setConfirming(true)}
          >
            <BlockIcon className="icon" />
            {isBlocked ? 'Разблокировать' : 'Заблокировать'}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {username !== null && (
        <BlockConfirmation
          username={username}
          isBlocked={isBlocked}
          open={isConfirming}
          onOpenChange={setConfirming}
        />
      )}
    </>
  )
}

function ProfileItem({ to }: { to: string | null }) {
  // Shared by both branches, so the item looks the same with and without a link.
  const content = (
    <>
      <User className="icon" />
      Открыть профиль
    </>
  )
  // Without a path there is nothing to link to, so the item stays in place but disabled.
  if (to === null) return <DropdownMenuItem disabled>{content}</DropdownMenuItem>
  // With asChild the link itself becomes the menu item, which keeps it a real anchor with the
  // menu's keyboard handling.
  return (
    <DropdownMenuItem asChild>
      <Link to={to}>{content}</Link>
    </DropdownMenuItem>
  )
}
