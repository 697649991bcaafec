import { useSyncExternalStore } from 'react'

function subscribe(listener: () => void): () => void {
  document.addEventListener('fullscreenchange', listener)
  return () => document.removeEventListener('fullscreenchange', listener)
}

/**
 * A video that fills the screen shows nothing but itself: it can't hold what lies over the page. A player
 * that covers the window in a dialog of the browser's does, and says so by the same event.
 */
function fullscreenElement(): Element | null {
  const element = document.fullscreenElement ?? document.querySelector('dialog:modal')
  return element instanceof HTMLVideoElement ? null : element
}

/** What overlays have to be drawn in to be seen while something fills the screen; null when nothing does. */
export function useFullscreenElement(): Element | null {
  return useSyncExternalStore(subscribe, fullscreenElement, () => null)
}
