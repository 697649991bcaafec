/*
 * Renders the loaded half of a dropdown menu: a controlled Radix menu anchored to a trigger that
 * was rendered elsewhere. The open state comes in through `menu`; Radix, scrolling and outside
 * presses all report a close back through it. Except for `onPointerDownCapture`, a caller's
 * handler runs first, and the panel's own rules for focus and bubbling follow.
 */
import { clsx } from 'clsx'
import { DropdownMenu as Radix } from 'radix-ui'
import { useRef } from 'react'
import { analyticsExclusion } from '../analytics-exclusion'
import { isUsingKeyboard } from '../focus/restore-focus'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import { useMergedRef } from '../hooks/use-merged-ref'
import type { DropdownMenuContentProps } from './dropdown-menu'
import { type DropdownMenuState, MenuRowsContext } from './dropdown-menu-context'
import { useDismissOnOutsidePress } from './use-dismiss-on-outside-press'
import { useDismissOnScroll } from './use-dismiss-on-scroll'
import { VirtualTrigger } from './virtual-trigger'

interface DropdownMenuPanelProps extends DropdownMenuContentProps {
  menu: DropdownMenuState
}

export function DropdownMenuPanel({
  menu,
  container,
  className,
  ref,
  ...props
}: DropdownMenuPanelProps) {
  const { open, trigger } = menu
  const panel = useRef<HTMLDivElement>(null)
  const mergedRef = useMergedRef(panel, ref)
  const fullscreenElement = useFullscreenElement()
  useDismissOnScroll(open, menu.close, trigger, panel)
  // The hook's listener on the document arms a close for presses off the trigger, even for one
  // inside the panel. `keepOpen` disarms it.
  const keepOpen = useDismissOnOutsidePress(open, menu.close, trigger)
  return (
    <Radix.Root open={open} onOpenChange={menu.setOpen} modal={menu.modal}>
      <Radix.Trigger asChild>
        <VirtualTrigger trigger={trigger} open={open} />
      </Radix.Trigger>
      <Radix.Portal container={container ?? fullscreenElement}>
        <Radix.Content
          id={menu.panelId}
          aria-labelledby={props['aria-label'] ? undefined : trigger.current?.id}
          sideOffset={4}
          collisionPadding={12}
          {...props}
          ref={mergedRef}
          className={clsx('menu menu-panel', analyticsExclusion, className)}
          onPointerDownCapture={(event) => {
            // Runs after the document's capture listener has seen the same press, so there is
            // already a pending close to cancel. Without this, a click on an item would be
            // swallowed and would only close the menu.
            keepOpen()
            props.onPointerDownCapture?.(event)
          }}
          onFocusOutside={(event) => {
            props.onFocusOutside?.(event)
            // A press on the trigger focuses the trigger or an ancestor, such as a player. Its click closes the menu.
            const focused = event.target as Node
            // If the menu closed here, the trigger's click would find `open` false and open it
            // again. Without a mounted trigger both tests fail, and Radix treats the focus change
            // as usual.
            if (trigger.current?.contains(focused) || focused.contains(trigger.current)) {
              event.preventDefault()
            }
          }}
          onCloseAutoFocus={(event) => {
            props.onCloseAutoFocus?.(event)
            // Keeps Radix from moving the focus to the trigger as the menu closes.
            event.preventDefault()
          }}
          onFocus={(event) => {
            props.onFocus?.(event)
            // After a key press Radix would focus the first item, even if another one is selected.
            const hasEntered =
              event.target === event.currentTarget &&
              !event.currentTarget.contains(event.relatedTarget)
            // Focus that moves between items, or from an item back to the panel, doesn't count as
            // entering and is left to Radix.
            if (!hasEntered || !isUsingKeyboard()) return
            event.preventDefault()
            // With no enabled item the result is null, and the focus stays on the panel.
            firstMenuItem(event.currentTarget)?.focus()
          }}
          onClick={(event) => {
            props.onClick?.(event)
            // React events bubble through the portal to the trigger's ancestors: a card must not open.
            event.stopPropagation()
          }}
          onWheel={(event) => {
            // Wheel and touch moves bubble through the portal too: handlers on the trigger's
            // ancestors must not react to scrolling inside the menu.
            props.onWheel?.(event)
            event.stopPropagation()
          }}
          onTouchMove={(event) => {
            props.onTouchMove?.(event)
            event.stopPropagation()
          }}
        >
          <MenuRowsContext value={Radix}>{props.children}</MenuRowsContext>
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  )
}

/** The selected item, otherwise the first enabled one. */
export function firstMenuItem(panel: HTMLElement): HTMLElement | null {
  // Takes the first match in document order. For A (disabled), B and C with C checked, the first
  // query returns C; with nothing checked, the second skips A and returns B.
  return (
    panel.querySelector('[role="menuitemradio"][aria-checked="true"], [aria-selected="true"]') ??
    panel.querySelector(':is([role^="menuitem"], [role="option"]):not([data-disabled])')
  )
}
