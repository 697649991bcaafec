/** A link or button, by what it is called and how many of that name come before it. */
interface Held {
  tag: string
  name: string | null
  index: number
}

/**
 * Somebody who uses keys may be on their way through the server's markup when the page takes its place. They go on from
 * the same link or button there.
 */
export function preserveFocus(container: HTMLElement): void {
  let held = heldIn(container, document.activeElement)
  const follow = ({ target }: FocusEvent) => {
    held = heldIn(container, target as Element)
  }
  container.addEventListener('focusin', follow)
  const changes = new MutationObserver(() => {
    changes.disconnect()
    container.removeEventListener('focusin', follow)
    if (held) awaitSame(container, held)
  })
  changes.observe(container, { childList: true })
}

/**
 * Gives the focus to what was held as soon as it is there: the page may have to read it first. Who has pressed anything
 * meanwhile goes on from elsewhere.
 */
function awaitSame(container: HTMLElement, held: Held): void {
  const waiting = new AbortController()
  const { signal } = waiting
  const end = () => waiting.abort()
  const look = () => {
    const same = findAll(container, held)[held.index]
    if (!same) return
    end()
    same.focus({ preventScroll: true })
  }
  const changes = new MutationObserver(look)
  changes.observe(container, { childList: true, subtree: true })
  signal.addEventListener('abort', () => changes.disconnect())
  for (const act of ['keydown', 'pointerdown', 'focusin']) {
    addEventListener(act, end, { capture: true, signal })
  }
  look()
}

function heldIn(container: HTMLElement, element: Element | null): Held | undefined {
  if (!element || !container.contains(element)) return undefined
  const held = { tag: element.tagName, name: nameOf(element), index: 0 }
  return { ...held, index: findAll(container, held).indexOf(element as HTMLElement) }
}

function findAll(container: HTMLElement, { tag, name }: Held): HTMLElement[] {
  const elements = container.querySelectorAll<HTMLElement>(tag)
  return Array.from(elements).filter((element) => nameOf(element) === name)
}

const nameOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent
