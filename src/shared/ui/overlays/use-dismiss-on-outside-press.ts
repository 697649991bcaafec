import { type RefObject, useEffectEvent, useLayoutEffect, useRef } from 'react'

const closingPresses = new WeakSet<Event>()

/** Of menus, and of panels that hang from their button like one. */
const menuButton = 'button:is([aria-haspopup=menu], [data-menu-button])'

/** Whether a press only closes what is open: for elements that act before there is a click. */
export function isDismissPress(press: Event): boolean {
  return closingPresses.has(press)
}

/**
 * A press beside something open closes it, and opens nothing underneath but another menu: any other click is dropped.
 * What is open has to call the returned function for the presses in it, in React's tree: menus that were opened from
 * there belong to it. A press on the trigger is left to the trigger.
 */
export function useDismissOnOutsidePress(
  open: boolean,
  onClose: () => void,
  trigger?: RefObject<HTMLElement | null>,
): () => void {
  const press = useRef<AbortController>(null)
  const close = useEffectEvent(onClose)
  // As soon as it can be seen, a press may come.
  useLayoutEffect(() => {
    if (!open) return
    const follow = (down: PointerEvent) => {
      const place = down.target as Element
      // Toasts lie over everything.
      if (trigger?.current?.contains(place) || place.closest('.toaster')) return
      // Who presses another menu's button wants that menu, in place of this one.
      const opensOther = place.closest(menuButton) !== null
      if (!opensOther) closingPresses.add(down)
      const ending = new AbortController()
      const options = { capture: true, signal: ending.signal }
      press.current = ending
      const drop = (click: MouseEvent) => {
        if (!opensOther) {
          click.preventDefault()
          click.stopPropagation()
        }
        ending.abort()
        close()
      }
      addEventListener('click', drop, options)
      // Not every press ends in a click.
      for (const act of ['pointercancel', 'pointerdown', 'keydown']) {
        addEventListener(act, () => ending.abort(), options)
      }
    }
    // The second half of a double click leaves the focus in what the first one has opened.
    const keepFocus = (down: MouseEvent) => {
      if (down.detail > 1 && trigger?.current?.contains(down.target as Node)) down.preventDefault()
    }
    document.addEventListener('pointerdown', follow, true)
    document.addEventListener('mousedown', keepFocus, true)
    return () => {
      document.removeEventListener('pointerdown', follow, true)
      document.removeEventListener('mousedown', keepFocus, true)
    }
  }, [open, trigger])
  return () => press.current?.abort()
}
