import { EllipsisVertical, ShieldCheck, User } from 'lucide-react'
import { useState } from 'react'
import { Link } from 'react-router'
import { profilePath } from '@/shared/identity/display-name'
import { Button } from '@/shared/ui/controls/button'
import { BanIcon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { BlockConfirmation } from '@/social/profiles/actions/block-confirmation'

interface ChatActionsProps {
  /** Of the person whom the conversation is with. */
  username: string | null
  isBlocked: boolean
}

/** What can be done about the person whom a conversation is with. */
export function ChatActions({ username, isBlocked }: ChatActionsProps) {
  const [isAsking, setAsking] = useState(false)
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
            onSelect={() => setAsking(true)}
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
          open={isAsking}
          onOpenChange={setAsking}
        />
      )}
    </>
  )
}

function ProfileItem({ to }: { to: string | null }) {
  const content = (
    <>
      <User className="icon" />
      Открыть профиль
    </>
  )
  if (to === null) return <DropdownMenuItem disabled>{content}</DropdownMenuItem>
  return (
    <DropdownMenuItem asChild>
      <Link to={to}>{content}</Link>
    </DropdownMenuItem>
  )
}
