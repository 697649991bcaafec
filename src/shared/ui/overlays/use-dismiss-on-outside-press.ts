import { type RefObject, useEffectEvent, useLayoutEffect, useRef } from 'react'

const dismissPresses = new WeakSet<Event>()

/** `data-menu-button` marks buttons whose panels behave like menus. */
const menuButtons = 'button:is([aria-haspopup=menu], [data-menu-button])'

/** Whether a press only dismisses an overlay. For elements that respond to `pointerdown` instead of `click`. */
export function isDismissPress(press: Event): boolean {
  return dismissPresses.has(press)
}

/**
 * An outside press closes the overlay and is swallowed, unless it is on another menu's button. The overlay has to
 * call the returned function for presses inside it, from a React handler: these also bubble from menus nested in
 * portals. Presses on the trigger are left to the trigger.
 */
export function useDismissOnOutsidePress(
  open: boolean,
  onClose: () => void,
  trigger?: RefObject<HTMLElement | null>,
): () => void {
  const press = useRef<AbortController>(null)
  const close = useEffectEvent(onClose)
  // A press may follow right after the first paint.
  useLayoutEffect(() => {
    if (!open) return
    const onPointerDown = (down: PointerEvent) => {
      const target = down.target as Element
      // Toasts are above all overlays.
      if (trigger?.current?.contains(target) || target.closest('.toaster')) return
      const opensOtherMenu = target.closest(menuButtons) !== null
      if (!opensOtherMenu) dismissPresses.add(down)
      const listening = new AbortController()
      const options = { capture: true, signal: listening.signal }
      press.current = listening
      const onClick = (click: MouseEvent) => {
        if (!opensOtherMenu) {
          click.preventDefault()
          click.stopPropagation()
        }
        listening.abort()
        close()
      }
      addEventListener('click', onClick, options)
      // Not every press ends in a click.
      for (const type of ['pointercancel', 'pointerdown', 'keydown']) {
        addEventListener(type, () => listening.abort(), options)
      }
    }
    document.addEventListener('pointerdown', onPointerDown, true)
    return () => document.removeEventListener('pointerdown', onPointerDown, true)
  }, [open, trigger])
  return () => press.current?.abort()
}
