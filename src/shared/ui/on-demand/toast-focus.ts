/**
 * Lets Tab go through the toasts and on. Sonner gives the focus back to where it came from as soon as it leaves them:
 * that suits Alt+T, and would lead Tab round and round. Of a toast that ends, the focus is given back here. Returns what
 * ends it.
 */
export function letFocusPass(place: HTMLElement): () => void {
  let origin: HTMLElement | null = null
  const listening = new AbortController()
  const { signal } = listening
  const enter = (event: FocusEvent) => {
    const from = event.relatedTarget as HTMLElement | null
    // Who comes from nowhere, say from reading on, is led to no field that they have left.
    if (!place.contains(from)) origin = from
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

  const endings = new MutationObserver((changes) => {
    const focused = document.activeElement
    const isEnding = changes.some(
      ({ target }) => target.contains(focused) || target.parentNode === focused,
    )
    if (isEnding) origin?.focus({ preventScroll: true })
  })
  endings.observe(place, { subtree: true, attributeFilter: ['data-removed'] })
  return () => {
    listening.abort()
    endings.disconnect()
  }
}
