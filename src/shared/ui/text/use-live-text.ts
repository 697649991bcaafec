import { useSyncExternalStore } from 'react'

const minuteMs = 60_000
const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/** All texts share one timer. It stops while the page is hidden. */
function scheduleUpdate(): void {
  clearTimeout(timer)
  if (document.visibilityState !== 'visible') return
  timer = setTimeout(
    () => {
      notify()
      scheduleUpdate()
    },
    minuteMs - (Date.now() % minuteMs),
  )
}

function notify(): void {
  for (const listener of listeners) listener()
}

function onVisibilityChange(): void {
  if (document.visibilityState === 'visible') notify()
  scheduleUpdate()
}

function subscribe(listener: () => void): () => void {
  if (listeners.size === 0) {
    document.addEventListener('visibilitychange', onVisibilityChange)
    scheduleUpdate()
  }
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    document.removeEventListener('visibilitychange', onVisibilityChange)
    clearTimeout(timer)
  }
}

/** For texts that depend on the current time, such as "5 мин. назад". Updates every minute. */
export function useLiveText(format: () => string): string {
  return useSyncExternalStore(subscribe, format, format)
}
