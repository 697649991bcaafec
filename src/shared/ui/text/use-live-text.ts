import { useSyncExternalStore } from 'react'

const minuteMs = 60_000
const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined

/** One clock for all texts. It stands while nobody sees the page, and is right again as soon as somebody does. */
function run(): void {
  clearTimeout(timer)
  if (document.visibilityState !== 'visible') return
  timer = setTimeout(
    () => {
      tell()
      run()
    },
    minuteMs - (Date.now() % minuteMs),
  )
}

function tell(): void {
  for (const listener of listeners) listener()
}

function comeBack(): void {
  if (document.visibilityState === 'visible') tell()
  run()
}

function follow(listener: () => void): () => void {
  if (listeners.size === 0) {
    document.addEventListener('visibilitychange', comeBack)
    run()
  }
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    document.removeEventListener('visibilitychange', comeBack)
    clearTimeout(timer)
  }
}

/** A text that depends on the time, such as "5 мин. назад": it is drawn again in the minute in which it changes. */
export function useLiveText(write: () => string): string {
  return useSyncExternalStore(follow, write, write)
}
