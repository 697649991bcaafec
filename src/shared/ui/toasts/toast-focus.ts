/**
 * Lets Tab go through the toasts and on. Sonner gives the focus back to where it came from as soon as it leaves them:
 * that suits Alt+T, and would lead Tab round and round. Returns what ends it.
 */
export function letFocusPass(place: HTMLElement): () => void {
  const listening = new AbortController()
  const { signal } = listening
  const enter = (event: FocusEvent) => {
    const isByShortcut = event.target instanceof HTMLOListElement
    if (!isByShortcut) event.stopPropagation()
  }
  const leave = ({ relatedTarget }: FocusEvent) => {
    if (place.contains(relatedTarget as Node | null)) return
    // Alt+T spreads the toasts out, and none of them ends until Sonner folds them up.
    place.querySelector('ol')?.dispatchEvent(new Event('dragend', { bubbles: true }))
  }
  place.addEventListener('focusin', enter, { signal, capture: true })
  place.addEventListener('focusout', leave, { signal })
  return () => listening.abort()
}
