import { useSyncExternalStore } from 'react'

function subscribe(listener: () => void): () => void {
  document.addEventListener('fullscreenchange', listener)
  return () => document.removeEventListener('fullscreenchange', listener)
}

/**
 * A fullscreen video can't contain overlays. A player that fills the window in a modal `<dialog>` can, and dispatches
 * `fullscreenchange` too.
 */
function fullscreenElement(): Element | null {
  const element = document.fullscreenElement ?? document.querySelector('dialog:modal')
  return element instanceof HTMLVideoElement ? null : element
}

/** The container for overlays in fullscreen mode, where only its contents are visible; otherwise null. */
export function useFullscreenElement(): Element | null {
  return useSyncExternalStore(subscribe, fullscreenElement, () => null)
}
