import { firstFocusable, focusWithoutScroll } from './focus-without-scroll'

const overlays = '.overlay, .dialog, .menu-panel, .toast'

let isLastInputKey = false

/** Whether the last input came from the keyboard, not from a pointer. */
export const isUsingKeyboard = () => isLastInputKey

interface FocusPoint {
  /** Null for an element of the page itself. */
  overlay: Element | null
  element: Element
  path: string
}

/**
 * Keeps a stack of the last focused element of the page and of each overlay opened from there. When an overlay
 * closes, the focus returns to the element below it. When a focused element is removed, the focus moves to what took
 * its place. If something else has the focus by then, it keeps it. Returns a cleanup function.
 */
export function restoreFocus(): () => void {
  let stack: FocusPoint[] = []
  /** Whether the last element lost the focus by getting disabled, for example during a request. */
  let wasDisabled = false

  function push(element: Element): void {
    const overlay = element.closest(overlays)
    const known = stack.findIndex((point) => point.overlay === overlay)
    if (known >= 0) stack.length = known
    stack.push({ overlay, element, path: location.pathname })
    wasDisabled = false
  }
  function onPointerDown({ target }: PointerEvent): void {
    isLastInputKey = false
    if (!(target as Element).closest(overlays)) stack = []
  }
  /** Safari doesn't focus clicked buttons. */
  function onClick({ target }: MouseEvent): void {
    const control = (target as Element).closest('a[href], button')
    if (control) push(control)
  }
  function onMutation(changes: readonly MutationRecord[]): void {
    const last = stack.at(-1)
    if (!last) return
    stack = stack.flatMap((point) => {
      if (point.overlay?.isConnected === false) return []
      if (point.element.isConnected) return [point]
      // After a touch no field in an overlay is focused: that would open a phone's keyboard.
      const successor = isLastInputKey || !point.overlay ? successorOf(point, changes) : null
      const element = successor ?? point.overlay
      return element ? [{ ...point, element }] : []
    })
    const current = stack.at(-1)
    if (!current) return
    if (current.element.matches(':disabled')) {
      wasDisabled = true
      return
    }
    const isLost = (current !== last || wasDisabled) && document.activeElement === document.body
    // After pointer input, closing menus don't restore the focus, so that a player can take it for its shortcuts.
    const shouldRestore = isLastInputKey || last.overlay?.matches('.dialog, .toast')
    if (isLost && shouldRestore) focusWithoutScroll(current.element)
  }

  const listening = new AbortController()
  const options = { signal: listening.signal, capture: true }
  // Captured, because a focused menu moves the focus to its first item before the event bubbles.
  document.addEventListener('focusin', ({ target }) => push(target as Element), options)
  document.addEventListener('pointerdown', onPointerDown, options)
  document.addEventListener('click', onClick, options)
  document.addEventListener('keydown', () => (isLastInputKey = true), options)
  const changes = new MutationObserver(onMutation)
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  return () => {
    listening.abort()
    changes.disconnect()
  }
}

function successorOf(
  { element, path }: FocusPoint,
  changes: readonly MutationRecord[],
): Element | undefined {
  const removal = changes.find(({ removedNodes }) =>
    [...removedNodes].some((node) => node.contains(element)),
  )
  // Not after a navigation.
  if (!removal || path !== location.pathname || !(removal.target instanceof Element)) return
  const { target, previousSibling } = removal
  const region = target.closest('main, dialog, [role="dialog"]')
  // Players, the header and the footer manage the focus themselves.
  if (!region || region instanceof HTMLDialogElement) return
  const next = previousSibling ? previousSibling.nextSibling : target.firstChild
  return firstFocusable(next instanceof Element ? next : (target.lastElementChild ?? target))
}
