import { useSyncExternalStore } from 'react'

function subscribe(listener: () => void): () => void {
  document.addEventListener('fullscreenchange', listener)
  return () => document.removeEventListener('fullscreenchange', listener)
}

/** A video that fills the screen shows nothing but itself: it can't hold what lies over the page. */
function fullscreenElement(): Element | null {
  const element = document.fullscreenElement
  return element instanceof HTMLVideoElement ? null : element
}

/** What overlays have to be drawn in to be seen while something fills the screen; null when nothing does. */
export function useFullscreenElement(): Element | null {
  return useSyncExternalStore(subscribe, fullscreenElement, () => null)
}
