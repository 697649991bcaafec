import { focusWithoutScroll } from '@/shared/ui/focus/focus-without-scroll'

/** Here the focus stays when the page beneath changes: somebody writes, searches or answers. */
const lastingPlaces = 'input, textarea, [role="dialog"]:not([data-state="closed"])'

/**
 * Gives the focus to the heading of the page that is coming, or has it spoken where the focus stays in its own place.
 * Once the viewer presses anything or goes elsewhere, the focus is theirs. Returns what ends it.
 */
export function focusPageHeading(speak: (heading: HTMLElement) => void): () => void {
  const end = new AbortController()
  const { signal } = end
  let heading: HTMLElement | undefined

  function enter(): void {
    // What a page shows while it waits for its data may have a heading of its own, which then goes.
    if (heading?.isConnected) return
    const headings = [...document.querySelectorAll('h1')]
    const shown = headings.find((element) => element.getClientRects().length > 0)
    heading = shown ?? headings[0]
    if (!heading) return
    if (shown && !hasOwnPlace()) {
      focusWithoutScroll(shown)
      return
    }
    end.abort()
    speak(heading)
  }
  function leave(): void {
    if (!heading?.isConnected || document.activeElement === heading) return
    end.abort()
    // A chat that is opened by keys takes them on into its field.
    if (hasOwnPlace()) speak(heading)
  }

  const changes = new MutationObserver(enter)
  changes.observe(document.body, { childList: true, subtree: true })
  signal.addEventListener('abort', () => changes.disconnect())
  document.addEventListener('focusin', leave, { signal })
  for (const act of ['keydown', 'pointerdown']) {
    window.addEventListener(act, () => end.abort(), { capture: true, signal })
  }
  enter()
  return () => end.abort()
}

const hasOwnPlace = () => Boolean(document.activeElement?.closest(lastingPlaces))
