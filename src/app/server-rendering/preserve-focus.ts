/** Identifies a link or button by its label and its position among those with the same label. */
interface ElementKey {
  tag: string
  label: string | null
  index: number
}

/** Keeps keyboard focus on the same link or button when React replaces the server's markup instead of hydrating it. */
export function preserveFocus(container: HTMLElement): void {
  let focused = keyOf(container, document.activeElement)
  const updateFocused = ({ target }: FocusEvent) => {
    focused = keyOf(container, target as Element)
  }
  container.addEventListener('focusin', updateFocused)
  const changes = new MutationObserver(() => {
    changes.disconnect()
    container.removeEventListener('focusin', updateFocused)
    if (focused) focusOnceRendered(container, focused)
  })
  changes.observe(container, { childList: true })
}

/** The page may have to fetch data before the element exists. Any input by the viewer meanwhile cancels it. */
function focusOnceRendered(container: HTMLElement, focused: ElementKey): void {
  const listening = new AbortController()
  const { signal } = listening
  const end = () => listening.abort()
  const tryFocus = () => {
    const element = findAll(container, focused)[focused.index]
    if (!element) return
    end()
    element.focus({ preventScroll: true })
  }
  const changes = new MutationObserver(tryFocus)
  changes.observe(container, { childList: true, subtree: true })
  signal.addEventListener('abort', () => changes.disconnect())
  for (const type of ['keydown', 'pointerdown', 'focusin']) {
    addEventListener(type, end, { capture: true, signal })
  }
  tryFocus()
}

function keyOf(container: HTMLElement, element: Element | null): ElementKey | undefined {
  if (!element || !container.contains(element)) return undefined
  const key = { tag: element.tagName, label: labelOf(element), index: 0 }
  return { ...key, index: findAll(container, key).indexOf(element as HTMLElement) }
}

function findAll(container: HTMLElement, { tag, label }: ElementKey): HTMLElement[] {
  const elements = container.querySelectorAll<HTMLElement>(tag)
  return Array.from(elements).filter((element) => labelOf(element) === label)
}

const labelOf = (element: Element) => element.getAttribute('aria-label') ?? element.textContent
