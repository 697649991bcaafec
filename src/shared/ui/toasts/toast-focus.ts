/**
 * When the focus leaves the toasts, Sonner returns it to where it came from. That suits its shortcut Alt+T, but would
 * trap Tab. Returns a cleanup function.
 */
export function letFocusLeaveToasts(container: HTMLElement): () => void {
  const listening = new AbortController()
  const { signal } = listening
  const onFocusIn = (event: FocusEvent) => {
    const isByShortcut = event.target instanceof HTMLOListElement
    if (!isByShortcut) event.stopPropagation()
  }
  const onFocusOut = ({ relatedTarget }: FocusEvent) => {
    if (container.contains(relatedTarget as Node | null)) return
    // Alt+T expands the toasts, and their timers stay paused until this event collapses them.
    container.querySelector('ol')?.dispatchEvent(new Event('dragend', { bubbles: true }))
  }
  container.addEventListener('focusin', onFocusIn, { signal, capture: true })
  container.addEventListener('focusout', onFocusOut, { signal })
  return () => listening.abort()
}
