/*
 * Renders the bell as a popover trigger and feeds the panel it opens. useNotifications is called
 * here, above the popover, so the unread count is there while the panel is closed; its whole
 * result goes on to NotificationPanel. The open state is also handed to the hooks that dismiss the
 * popover, pause the dialog queue and deal with a second click.
 */
import { clsx } from 'clsx'
import { Bell } from 'lucide-react'
import { Popover } from 'radix-ui'
import { useRef } from 'react'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { Button } from '@/shared/ui/controls/button'
import { useIgnoreSecondClick } from '@/shared/ui/hooks/use-ignore-second-click'
import { useOpenUntilNavigation } from '@/shared/ui/hooks/use-open-until-navigation'
import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { useDismissOnOutsidePress } from '@/shared/ui/overlays/use-dismiss-on-outside-press'
import { useDismissOnScroll } from '@/shared/ui/overlays/use-dismiss-on-scroll'
import { NotificationPanel } from './notification-panel'
import { useNotifications } from './use-notifications'

/** The bell in the header with its unread count, and the panel with the notifications. */
export function NotificationBell() {
  const [isOpen, setOpen] = useOpenUntilNavigation()
  const bell = useRef<HTMLButtonElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const notifications = useNotifications(isOpen)
  const { unreadCount } = notifications
  // Is 0 unless the count query is in its success state, which hides the badge. The badge stops at
  // one digit: 9 is shown as 9, while 10 becomes 9+.
  const unread = unreadCount.isSuccess ? unreadCount.data : 0
  const close = () => setOpen(false)
  // Attached to the content's pointer-down capture, so it runs before the handlers of the rows and
  // buttons inside.
  const keepOpen = useDismissOnOutsidePress(isOpen, close, bell)
  useDismissOnScroll(isOpen, close, bell, panel)
  usePauseDialogQueue(isOpen)
  useIgnoreSecondClick(isOpen)
  // Closing doesn't send focus back to the bell either: onCloseAutoFocus is prevented, which turns
  // off Radix's default.
  return (
    <Popover.Root open={isOpen} onOpenChange={setOpen}>
      <Popover.Trigger asChild>
        <Button
          ref={bell}
          variant="ghost"
          size="icon"
          className="size-full min-h-full text-muted-foreground hover:text-primary-text aria-expanded:text-primary-text"
          aria-label="Уведомления"
          data-menu-button=""
        >
          <Bell className="icon" strokeWidth={2.35} />
          {unread > 0 && <span className="count">{unread > 9 ? '9+' : unread}</span>}
        </Button>
      </Popover.Trigger>
      <Popover.Portal>
        <Popover.Content
          ref={panel}
          aria-label="Уведомления"
          align="end"
          sideOffset={14}
          collisionPadding={16}
          className={clsx('menu menu-panel notices', analyticsExclusion)}
          onPointerDownCapture={keepOpen}
          onOpenAutoFocus={(event) => {
            // Radix would focus the first button, which clears the notifications.
            event.preventDefault()
            // The panel itself takes the focus instead, so keyboard users still start inside it.
            // preventScroll stops the browser from scrolling it into view, as scrolling is also
            // what useDismissOnScroll reacts to.
            panel.current?.focus({ preventScroll: true })
          }}
          onCloseAutoFocus={(event) => event.preventDefault()}
        >
          <NotificationPanel {...notifications} />
        </Popover.Content>
      </Popover.Portal>
    </Popover.Root>
  )
}
