/** The first requests after reconnecting often fail too, so the callbacks run again after these delays. */
const repeatDelaysMs = [2000, 4000]

const callbacks = new Set<() => void>()
const runAll = () => {
  for (const callback of [...callbacks]) callback()
}
globalThis.addEventListener?.('online', () => {
  for (const delay of repeatDelaysMs) setTimeout(runAll, delay)
})

/** For retries after the network connection was lost. Returns a function that unsubscribes. */
export function onReconnect(callback: () => void): () => void {
  callbacks.add(callback)
  // The server renders pages with the same modules, and has no such events.
  globalThis.addEventListener?.('online', callback)
  return () => {
    callbacks.delete(callback)
    removeEventListener('online', callback)
  }
}

/** Also runs when the page is restored from the back/forward cache. */
export function onReconnectOrReturn(callback: () => void): () => void {
  const unsubscribe = onReconnect(callback)
  addEventListener('pageshow', callback)
  return () => {
    unsubscribe()
    removeEventListener('pageshow', callback)
  }
}
