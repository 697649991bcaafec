/** Here the focus stays when the page beneath changes: somebody writes, searches or answers. */
const lastingPlaces = 'input, textarea, [role="dialog"]:not([data-state="closed"])'

/**
 * Gives the focus to the heading of the page that is coming, or calls `speak` where the focus stays in its own place.
 * A menu that closes meanwhile, and gives the focus back to its button, doesn't keep it. Once the viewer presses
 * anything, the focus is theirs. Returns what ends it.
 */
export function enterPage(speak: () => void): () => void {
  const end = new AbortController()
  const { signal } = end
  let heading: HTMLElement | undefined
  const enter = () => {
    const headings = [...document.querySelectorAll('h1')]
    if (headings.length === 0) return
    heading = headings.find((element) => element.checkVisibility())
    if (!heading || document.activeElement?.closest(lastingPlaces)) {
      end.abort()
      speak()
    } else if (document.activeElement !== heading) {
      heading.tabIndex = -1
      heading.focus({ preventScroll: true })
    }
  }
  // What a page shows while it waits for its data may have a heading of its own, which then goes.
  const changes = new MutationObserver(() => {
    if (!heading?.isConnected) enter()
  })
  changes.observe(document.body, { childList: true, subtree: true })
  signal.addEventListener('abort', () => changes.disconnect())
  document.addEventListener('focusin', enter, { signal })
  for (const act of ['keydown', 'pointerdown']) {
    window.addEventListener(act, () => end.abort(), { capture: true, signal })
  }
  enter()
  return () => end.abort()
}
