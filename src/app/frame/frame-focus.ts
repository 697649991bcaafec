/**
 * Somebody who uses keys may be on their way through the server's markup when the page takes its place. They go on from
 * the same link or button there.
 */
export function keepFrameFocus(container: HTMLElement): void {
  let held = document.activeElement
  const follow = ({ target }: FocusEvent) => {
    held = target as Element
  }
  container.addEventListener('focusin', follow)
  const changes = new MutationObserver(() => {
    changes.disconnect()
    container.removeEventListener('focusin', follow)
    if (held) findSame(container, held)?.focus({ preventScroll: true })
  })
  changes.observe(container, { childList: true })
}

function findSame(container: HTMLElement, held: Element): HTMLElement | undefined {
  const elements = container.querySelectorAll<HTMLElement>(held.tagName)
  return Array.from(elements).find((element) => nameOf(element) === nameOf(held))
}

const nameOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent
