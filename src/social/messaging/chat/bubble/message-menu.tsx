import { clsx } from 'clsx'
import { ContextMenu } from 'radix-ui'
import {
  type ReactNode,
  type RefObject,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { MenuRowsContext } from '@/shared/ui/overlays/dropdown-menu-context'
import { firstMenuItem } from '@/shared/ui/overlays/dropdown-menu-panel'
import { useDismissOnOutsidePress } from '@/shared/ui/overlays/use-dismiss-on-outside-press'
import { hasMoved, useDismissOnScroll } from '@/shared/ui/overlays/use-dismiss-on-scroll'
import { PauseAutoScrollContext } from '../list/use-chat-scroll'

interface MessageMenuProps {
  /** Viewport coordinates. A new object opens the menu again. */
  position: Pick<MouseEvent, 'clientX' | 'clientY'>
  bubble: RefObject<HTMLElement | null>
  children: ReactNode
}

export function MessageMenu({ position, bubble, children }: MessageMenuProps) {
  const trigger = useRef<HTMLSpanElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  const keepOpen = useDismissOnOutsidePress(isOpen, close)
  useDismissOnScroll(isOpen, close, bubble, panel)
  useDismissOnMove(isOpen, close, bubble)
  usePauseDialogQueue(isOpen)
  // New messages must not move the bubble away from its menu.
  const pauseAutoScroll = use(PauseAutoScrollContext)
  useEffect(() => (isOpen ? pauseAutoScroll?.() : undefined), [isOpen, pauseAutoScroll])
  // Radix opens the menu on its own trigger's `contextmenu` event. That event has already happened on the bubble,
  // before this component was loaded.
  useLayoutEffect(() => {
    trigger.current?.dispatchEvent(new MouseEvent('contextmenu', { ...position, bubbles: true }))
  }, [position])
  return (
    <ContextMenu.Root open={isOpen} onOpenChange={setOpen} modal={false}>
      <ContextMenu.Trigger ref={trigger} hidden />
      <ContextMenu.Portal>
        <ContextMenu.Content
          ref={panel}
          aria-label="Действия с сообщением"
          collisionPadding={12}
          className={clsx('menu menu-panel max-w-44 min-w-0', analyticsExclusion)}
          onPointerDownCapture={keepOpen}
          onFocus={({ target, currentTarget, relatedTarget }) => {
            // Radix focuses the first item when a key opened the menu, but it wasn't loaded yet when the first key was
            // pressed.
            const isFocused = target === currentTarget && !currentTarget.contains(relatedTarget)
            if (isFocused && target.matches(':focus-visible')) firstMenuItem(currentTarget)?.focus()
          }}
          // Focus that moves to the pressed bubble, or back from the previous menu, must not close this one.
          onFocusOutside={(event) => event.preventDefault()}
        >
          <MenuRowsContext value={ContextMenu}>{children}</MenuRowsContext>
        </ContextMenu.Content>
      </ContextMenu.Portal>
    </ContextMenu.Root>
  )
}

/** Closes the menu when its bubble moves. In a short chat messages move without a scroll event. */
function useDismissOnMove(
  isOpen: boolean,
  onClose: () => void,
  bubble: RefObject<HTMLElement | null>,
): void {
  const close = useEffectEvent(onClose)
  useEffect(() => {
    if (!isOpen) return
    const initialRect = bubble.current?.getBoundingClientRect()
    const check = () => {
      if (bubble.current && hasMoved(bubble.current.getBoundingClientRect(), initialRect)) close()
      else frame = requestAnimationFrame(check)
    }
    let frame = requestAnimationFrame(check)
    return () => cancelAnimationFrame(frame)
  }, [isOpen, bubble])
}
