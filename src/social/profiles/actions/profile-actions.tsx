/*
 * Lays out the actions that a signed-in viewer has on another user's profile. Following and
 * blocking are offered whatever the follow status is, while the message link and the notification
 * bell need an accepted follow. The block item in the menu only opens a dialog, and the dialog
 * sends the command.
 */
import { MessageCircle } from 'lucide-react'
import { useState } from 'react'
import { Link } from 'react-router'
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { ActionsMenuIcon, BanIcon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { BlockConfirmation } from './block-confirmation'
import { FollowButton } from './follow-button'
import { ProfileNotificationBell } from './profile-notification-bell'

interface ProfileActionsProps {
  /**
   * Not nullable here, unlike in FollowButton, because it goes straight into the /messages/ path.
   */
  username: string
  /**
   * With 'none' or 'pending' the row holds just the follow button and the menu.
   */
  followStatus: SocialFollowStatus
}

/** The buttons on another user's profile: follow, block, write a message, subscribe to posts. */
export function ProfileActions({ username, followStatus }: ProfileActionsProps) {
  const { user } = useAuthSession()
  // Set by the menu item and cleared through the dialog's onOpenChange. The dialog is rendered
  // beside the menu, not inside it, so it doesn't depend on the menu staying open.
  const [isBlocking, setBlocking] = useState(false)
  // Guests get nothing. The return has to stay below the hooks, which must run in the same order
  // on every render.
  if (!user) return null
  return (
    <div className="flex flex-wrap gap-2">
      <FollowButton username={username} followStatus={followStatus} presentation="profile" />
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" size="icon" aria-label="Ещё">
            <ActionsMenuIcon className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end" className="min-w-[min(14rem,100vw-1.5rem)]">
          <DropdownMenuItem className="danger" onSelect={() => setBlocking(true)}>
            <BanIcon className="icon" />
            Заблокировать
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {followStatus === 'accepted' && (
        <>
          <Button asChild variant="outline" size="icon">
            <Link to={`/messages/${username}`} aria-label="Написать сообщение">
              <MessageCircle className="icon" />
            </Link>
          </Button>
          <ProfileNotificationBell username={username} />
        </>
      )}
      <BlockConfirmation
        username={username}
        isBlocked={false}
        open={isBlocking}
        onOpenChange={setBlocking}
      />
    </div>
  )
}
