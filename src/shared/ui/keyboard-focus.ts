import { focusHeir, lastingOpener } from './on-demand/restore-focus'

/**
 * Keeps the place of somebody who uses keys. A field that waited gets the focus back when it can be used again;
 * of a row that has gone, what stands in its place takes it. Returns what ends it.
 */
export function keepKeyboardFocus(): () => void {
  /** What the keys led to, and on which page. */
  let held: HTMLElement | null = null
  let page = ''
  let hasWaited = false

  function remember({ target }: FocusEvent): void {
    const isByKeys = target instanceof Element && target.matches(':focus-visible')
    const opener = isByKeys ? lastingOpener(target) : null
    held = opener instanceof HTMLElement ? opener : null
    page = location.pathname
    hasWaited = false
  }
  function follow(changes: readonly MutationRecord[]): void {
    if (!held) return
    if (!held.isConnected) {
      const gone = held
      held = null
      const removal = changes.find(({ removedNodes }) =>
        [...removedNodes].some((node) => node.contains(gone)),
      )
      if (removal && page === location.pathname) handOver(removal)
      return
    }
    if (held.matches(':disabled')) hasWaited = true
    else if (hasWaited && isFocusFree()) held.focus({ preventScroll: true })
  }

  const listening = new AbortController()
  const { signal } = listening
  // Captured, because a menu that gets the focus hands it on to its first row before the event has reached the page.
  document.addEventListener('focusin', remember, { signal, capture: true })
  // After a press with the mouse or a finger the focus isn't brought back.
  const forget = () => {
    held = null
  }
  document.addEventListener('pointerdown', forget, { signal, capture: true })
  const changes = new MutationObserver(follow)
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled'] })
  return () => {
    listening.abort()
    changes.disconnect()
  }
}

const isFocusFree = () => document.activeElement === document.body

function handOver({ target, previousSibling }: MutationRecord): void {
  if (!isFocusFree() || !(target instanceof Element)) return
  const region = target.closest('main, dialog, [role="dialog"]')
  // Players, and what surrounds the pages, move the focus themselves when they take an element away.
  if (!region || region instanceof HTMLDialogElement) return
  const successor = previousSibling ? previousSibling.nextSibling : target.firstChild
  focusHeir(successor instanceof Element ? successor : (target.lastElementChild ?? target))
}
