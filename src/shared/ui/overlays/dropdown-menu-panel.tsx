import { clsx } from 'clsx'
import { DropdownMenu as Toolkit } from 'radix-ui'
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

interface MenuPanelProps extends DropdownMenuContentProps {
  menu: DropdownMenuState
}

export function DropdownMenuPanel({ menu, container, className, ref, ...props }: MenuPanelProps) {
  const { open, trigger } = menu
  const panel = useRef<HTMLDivElement>(null)
  const mergedRef = useMergedRef(panel, ref)
  const fullscreenElement = useFullscreenElement()
  useDismissOnScroll(open, menu.close, trigger, panel)
  const keepPress = useDismissOnOutsidePress(open, menu.close, trigger)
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
            props.onPointerDownCapture?.(event)
          }}
          onFocusOutside={(event) => {
            props.onFocusOutside?.(event)
            // A press on the trigger focuses it, or what it lies in: a player takes the keys back. Its click closes the menu.
            const focused = event.target as Node
            if (trigger.current?.contains(focused) || focused.contains(trigger.current)) {
              event.preventDefault()
            }
          }}
          onCloseAutoFocus={(event) => {
            props.onCloseAutoFocus?.(event)
            event.preventDefault()
          }}
          onFocus={(event) => {
            props.onFocus?.(event)
            // The toolkit would mark the first row when a key opened the menu, also of a choice that is made.
            const entered =
              event.target === event.currentTarget &&
              !event.currentTarget.contains(event.relatedTarget)
            if (!entered || !isUsingKeyboard()) return
            event.preventDefault()
            firstMenuItem(event.currentTarget)?.focus()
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
          <MenuRowsContext value={Toolkit}>{props.children}</MenuRowsContext>
        </Toolkit.Content>
      </Toolkit.Portal>
    </Toolkit.Root>
  )
}

/** The chosen row of a choice, else the first one. */
export function firstMenuItem(panel: HTMLElement): HTMLElement | null {
  return (
    panel.querySelector('[role="menuitemradio"][aria-checked="true"], [aria-selected="true"]') ??
    panel.querySelector(':is([role^="menuitem"], [role="option"]):not([data-disabled])')
  )
}
