import { clsx } from 'clsx'
import { DropdownMenu as Toolkit } from 'radix-ui'
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import type { DropdownMenuContentProps } from '../dropdown-menu'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import { type DropdownMenuState, type MenuRows, MenuRowsContext } from './menu-context'
import { useMergedRef } from './merged-ref'
import { useClosingPress } from './use-closing-press'
import { VirtualTrigger } from './virtual-trigger'

const { Item, CheckboxItem, RadioGroup, RadioItem, ItemIndicator, Label, Separator } = Toolkit
export const menuRows: MenuRows = {
  Item,
  CheckboxItem,
  RadioGroup,
  RadioItem,
  ItemIndicator,
  Label,
  Separator,
}
// The web analytics' recorder leaves these out.
const analyticsExclusion = 'ym-hide-content ym-disable-clickmap ym-disable-tracklink'

interface MenuPanelProps extends DropdownMenuContentProps {
  menu: DropdownMenuState
}

export function MenuPanel({ menu, container, className, ref, ...props }: MenuPanelProps) {
  const { open, trigger, restoreKeyboardFocus } = menu
  const panel = useRef<HTMLDivElement>(null)
  const mergedRef = useMergedRef(panel, ref)
  const fullscreenElement = useFullscreenElement()
  useDismissOnOutsideScroll(panel, trigger, open, menu.close)
  const keepPress = useClosingPress(open, trigger, menu.close)
  return (
    <Toolkit.Root open={open} onOpenChange={menu.setOpen} modal={menu.modal}>
      <Toolkit.Trigger asChild>
        <VirtualTrigger trigger={trigger} open={open} />
      </Toolkit.Trigger>
      <Toolkit.Portal container={container ?? fullscreenElement}>
        <Toolkit.Content
          id={menu.panelId}
          aria-labelledby={props['aria-label'] ? undefined : trigger.current?.id}
          sideOffset={4}
          collisionPadding={12}
          {...props}
          ref={mergedRef}
          className={clsx('menu menu-panel', analyticsExclusion, className)}
          onPointerDownCapture={(event) => {
            keepPress()
            restoreKeyboardFocus.current = false
            props.onPointerDownCapture?.(event)
          }}
          onKeyDownCapture={(event) => {
            restoreKeyboardFocus.current = true
            props.onKeyDownCapture?.(event)
          }}
          onPointerDownOutside={(event) => {
            restoreKeyboardFocus.current = false
            props.onPointerDownOutside?.(event)
          }}
          onFocusOutside={(event) => {
            props.onFocusOutside?.(event)
            // A press on the trigger focuses it; its click closes the menu.
            if (trigger.current?.contains(event.target as Node)) event.preventDefault()
          }}
          onCloseAutoFocus={(event) => {
            props.onCloseAutoFocus?.(event)
            // A row that led to another page has left the focus there.
            const isFocusTaken = document.activeElement !== document.body
            if (!restoreKeyboardFocus.current || isFocusTaken) event.preventDefault()
          }}
          onFocus={(event) => {
            props.onFocus?.(event)
            // The toolkit would mark the first row when a key opened the menu, also of a choice that is made.
            const entered =
              event.target === event.currentTarget &&
              !event.currentTarget.contains(event.relatedTarget)
            if (!entered || !restoreKeyboardFocus.current) return
            event.preventDefault()
            firstRow(event.currentTarget)?.focus()
          }}
          onClick={(event) => {
            props.onClick?.(event)
            // For React the panel lies in whatever the trigger lies in; a card must not open for it.
            event.stopPropagation()
          }}
          onWheel={(event) => {
            props.onWheel?.(event)
            event.stopPropagation()
          }}
          onTouchMove={(event) => {
            props.onTouchMove?.(event)
            event.stopPropagation()
          }}
        >
          <MenuRowsContext value={menuRows}>{props.children}</MenuRowsContext>
        </Toolkit.Content>
      </Toolkit.Portal>
    </Toolkit.Root>
  )
}

/** The chosen row of a choice, else the first one. */
export function firstRow(panel: HTMLElement): HTMLElement | null {
  return (
    panel.querySelector('[role="menuitemradio"][aria-checked="true"]') ??
    panel.querySelector('[role^="menuitem"]:not([data-disabled])')
  )
}

/** The menu goes when the viewer scrolls anything else, or when its trigger is carried away from it. */
function useDismissOnOutsideScroll(
  panel: RefObject<HTMLElement | null>,
  trigger: RefObject<HTMLElement | null>,
  open: boolean,
  dismiss: () => void,
): void {
  const close = useEffectEvent(dismiss)
  useEffect(() => {
    if (!open) return
    const onMove = ({ target }: Event) => {
      if (!panel.current?.contains(target as Node)) close()
    }
    const start = trigger.current?.getBoundingClientRect()
    // A chat also scrolls for a new message, and the page to stay in place while something comes in above.
    const onScroll = ({ target }: Event) => {
      if (!trigger.current || !(target as Node).contains(trigger.current)) return
      if (hasMoved(trigger.current.getBoundingClientRect(), start)) close()
    }
    document.addEventListener('wheel', onMove, { passive: true })
    document.addEventListener('touchmove', onMove, { passive: true })
    // Captured, because the scrolling of inner areas doesn't bubble.
    window.addEventListener('scroll', onScroll, true)
    return () => {
      document.removeEventListener('wheel', onMove)
      document.removeEventListener('touchmove', onMove)
      window.removeEventListener('scroll', onScroll, true)
    }
  }, [open, panel, trigger])
}

/** In pixels. A button that is pressed shrinks a little: that is no move. */
const pressLeeway = 4

function hasMoved(now: DOMRect, start: DOMRect = now): boolean {
  return Math.max(Math.abs(now.top - start.top), Math.abs(now.left - start.left)) > pressLeeway
}
