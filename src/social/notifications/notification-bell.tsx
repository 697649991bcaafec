import { Bell } from 'lucide-react'
import { useRef } from 'react'
import { Button } from '@/shared/ui/button'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '@/shared/ui/dropdown-menu'
import { useOpenHere } from '@/shared/ui/hooks/use-open-here'
import { NotificationPanel } from './notification-panel'
import { useNotifications } from './use-notifications'

/** The viewer's notifications under their bell, which counts the new ones. */
export function NotificationBell() {
  const [isOpen, setOpen] = useOpenHere()
  const bell = useRef<HTMLButtonElement>(null)
  const notifications = useNotifications(isOpen)
  const { unreadCount } = notifications
  const unread = unreadCount.isSuccess ? unreadCount.data : 0
  return (
    <DropdownMenu open={isOpen} onOpenChange={setOpen}>
      <DropdownMenuTrigger asChild>
        <Button
          ref={bell}
          variant="ghost"
          size="icon"
          className="size-10 min-h-10 text-muted-foreground hover:text-primary-text aria-expanded:text-primary-text sm:size-11"
          aria-label="Уведомления"
          aria-haspopup="dialog"
        >
          <Bell className="icon" strokeWidth={2.35} />
          {unread > 0 && <span className="count">{unread > 9 ? '9+' : unread}</span>}
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        role="dialog"
        // Only menus have one.
        aria-orientation={undefined}
        aria-label="Уведомления"
        align="end"
        sideOffset={14}
        collisionPadding={16}
        className="notices"
        // No menu but a list of links, walked by Tab.
        onKeyDownCapture={(event) => event.stopPropagation()}
        onFocusOutside={({ target }) => {
          // The panel stands at the end of the document: Tab leads from its last link back to the bell.
          if ((target as Element).matches('[data-radix-focus-guard]')) bell.current?.focus()
        }}
      >
        <NotificationPanel {...notifications} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
