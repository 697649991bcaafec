import { firstFocusable, focusWithoutScroll } from './focus-without-scroll'

/** What lies over the page and only borrows the focus. */
const overlays = '.overlay, .dialog, .menu-panel, .toast'

let isByKeys = false

/** Whether the viewer's last press was a key's. */
export const isUsingKeyboard = () => isByKeys

interface Stop {
  /** Null on the page itself. */
  overlay: Element | null
  element: Element
  path: string
}

/**
 * Remembers where the viewer is: on the page, then in each overlay that was opened from there. When an overlay goes,
 * the focus returns to where they were below it. When an element goes, with its row say, what stands in its place takes
 * over. Nothing is taken from whatever has the focus by then. Returns what ends it.
 */
export function restoreFocus(): () => void {
  let stops: Stop[] = []
  /** Whether the last stop was disabled, say while a command ran. */
  let hasWaited = false

  function enter(element: Element): void {
    const overlay = element.closest(overlays)
    const known = stops.findIndex((stop) => stop.overlay === overlay)
    if (known >= 0) stops.length = known
    stops.push({ overlay, element, path: location.pathname })
    hasWaited = false
  }
  function press({ target }: PointerEvent): void {
    isByKeys = false
    if (!(target as Element).closest(overlays)) stops = []
  }
  /** Safari gives no focus to a button that is pressed. */
  function click({ target }: MouseEvent): void {
    const control = (target as Element).closest('a[href], button')
    if (control) enter(control)
  }
  function follow(changes: readonly MutationRecord[]): void {
    const last = stops.at(-1)
    if (!last) return
    stops = stops.flatMap((stop) => {
      if (stop.overlay?.isConnected === false) return []
      if (stop.element.isConnected) return [stop]
      // By a finger a field isn't entered: a phone's keyboard would come up.
      const heir = isByKeys || !stop.overlay ? heirOf(stop, changes) : null
      const element = heir ?? stop.overlay
      return element ? [{ ...stop, element }] : []
    })
    const stop = stops.at(-1)
    if (!stop) return
    if (stop.element.matches(':disabled')) {
      hasWaited = true
      return
    }
    const isLost = (stop !== last || hasWaited) && document.activeElement === document.body
    // After a press with the mouse or a finger, the page and its menus leave the keys to whoever wants them: a player.
    const isOwed = isByKeys || last.overlay?.matches('.dialog, .toast')
    if (isLost && isOwed) focusWithoutScroll(stop.element)
  }

  const listening = new AbortController()
  const options = { signal: listening.signal, capture: true }
  // Captured, because a menu that gets the focus hands it on to its first row before the event has reached the page.
  document.addEventListener('focusin', ({ target }) => enter(target as Element), options)
  document.addEventListener('pointerdown', press, options)
  document.addEventListener('click', click, options)
  document.addEventListener('keydown', () => (isByKeys = true), options)
  const changes = new MutationObserver(follow)
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  return () => {
    listening.abort()
    changes.disconnect()
  }
}

function heirOf({ element, path }: Stop, changes: readonly MutationRecord[]): Element | undefined {
  const removal = changes.find(({ removedNodes }) =>
    [...removedNodes].some((node) => node.contains(element)),
  )
  // Another page may have taken the place.
  if (!removal || path !== location.pathname || !(removal.target instanceof Element)) return
  const { target, previousSibling } = removal
  const region = target.closest('main, dialog, [role="dialog"]')
  // Players, and what surrounds the pages, move the focus themselves when they take an element away.
  if (!region || region instanceof HTMLDialogElement) return
  const successor = previousSibling ? previousSibling.nextSibling : target.firstChild
  return firstFocusable(
    successor instanceof Element ? successor : (target.lastElementChild ?? target),
  )
}
