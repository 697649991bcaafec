import { focusWithoutScroll } from '@/shared/ui/focus/focus-without-scroll'

/** Focus stays here when the page changes: the viewer is typing or answering a dialog. */
const focusKeepers = 'input, textarea, [role="dialog"]:not([data-state="closed"])'

/**
 * Focuses the new page's heading once it is rendered, or calls `announce` where focus has to stay. Stops as soon as the
 * viewer presses anything or moves focus. Returns a cleanup function.
 */
export function focusPageHeading(announce: (heading: HTMLElement) => void): () => void {
  const listening = new AbortController()
  const { signal } = listening
  let heading: HTMLElement | undefined

  function focusHeading(): void {
    // A page's loading state may have a heading that is replaced later.
    if (heading?.isConnected) return
    const headings = [...document.querySelectorAll('h1')]
    const visible = headings.find((element) => element.getClientRects().length > 0)
    heading = visible ?? headings[0]
    if (!heading) return
    if (visible && !mustFocusStay()) {
      focusWithoutScroll(visible)
      return
    }
    listening.abort()
    announce(heading)
  }
  function handleFocusMove(): void {
    if (!heading?.isConnected || document.activeElement === heading) return
    listening.abort()
    // A chat opened with the keyboard focuses its own input.
    if (mustFocusStay()) announce(heading)
  }

  const changes = new MutationObserver(focusHeading)
  changes.observe(document.body, { childList: true, subtree: true })
  signal.addEventListener('abort', () => changes.disconnect())
  document.addEventListener('focusin', handleFocusMove, { signal })
  for (const type of ['keydown', 'pointerdown']) {
    window.addEventListener(type, () => listening.abort(), { capture: true, signal })
  }
  focusHeading()
  return () => listening.abort()
}

const mustFocusStay = () => Boolean(document.activeElement?.closest(focusKeepers))
