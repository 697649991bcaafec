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

interface BubbleMenuProps {
  /** Where it is asked for, in the window; each new place opens it anew. */
  place: Pick<MouseEvent, 'clientX' | 'clientY'>
  bubble: RefObject<HTMLElement | null>
  children: ReactNode
}

export function MessageMenu({ place, bubble, children }: BubbleMenuProps) {
  const trigger = useRef<HTMLSpanElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  const keepPress = useDismissOnOutsidePress(isOpen, close)
  useDismissOnScroll(isOpen, close, bubble, panel)
  useClosingMove(isOpen, close, bubble)
  usePauseDialogQueue(isOpen)
  // What comes in meanwhile doesn't carry the bubble away from its menu.
  const hold = use(PauseAutoScrollContext)
  useEffect(() => (isOpen ? hold?.() : undefined), [isOpen, hold])
  // The bubble is on the page before the toolkit, and gets the press or the key that asks for a menu. Here it is passed on.
  useLayoutEffect(() => {
    trigger.current?.dispatchEvent(new MouseEvent('contextmenu', { ...place, bubbles: true }))
  }, [place])
  return (
    <ContextMenu.Root open={isOpen} onOpenChange={setOpen} modal={false}>
      <ContextMenu.Trigger ref={trigger} hidden />
      <ContextMenu.Portal>
        <ContextMenu.Content
          ref={panel}
          aria-label="Действия с сообщением"
          collisionPadding={12}
          className={clsx('menu menu-panel max-w-44 min-w-0', analyticsExclusion)}
          onPointerDownCapture={keepPress}
          onFocus={({ target, currentTarget, relatedTarget }) => {
            // The toolkit marks the first row when a key opened the menu; it missed the very first key.
            const isEntered = target === currentTarget && !currentTarget.contains(relatedTarget)
            if (isEntered && target.matches(':focus-visible')) firstMenuItem(currentTarget)?.focus()
          }}
          // The finger that opened it leaves the bubble focused, and the menu before it gives the focus back to where it was.
          onFocusOutside={(event) => event.preventDefault()}
        >
          <MenuRowsContext value={ContextMenu}>{children}</MenuRowsContext>
        </ContextMenu.Content>
      </ContextMenu.Portal>
    </ContextMenu.Root>
  )
}

/** The menu stays where it was asked for. In a short chat messages move away from there without any scrolling. */
function useClosingMove(
  isOpen: boolean,
  onClose: () => void,
  bubble: RefObject<HTMLElement | null>,
): void {
  const close = useEffectEvent(onClose)
  useEffect(() => {
    if (!isOpen) return
    const start = bubble.current?.getBoundingClientRect()
    const look = () => {
      if (bubble.current && hasMoved(bubble.current.getBoundingClientRect(), start)) close()
      else frame = requestAnimationFrame(look)
    }
    let frame = requestAnimationFrame(look)
    return () => cancelAnimationFrame(frame)
  }, [isOpen, bubble])
}
