/** The first requests after a lost connection often fail too. They are tried again after so long. */
const secondTriesMs = [2000, 4000]

const waiting = new Set<() => void>()
const tellAll = () => {
  for (const act of [...waiting]) act()
}
globalThis.addEventListener?.('online', () => {
  for (const delay of secondTriesMs) setTimeout(tellAll, delay)
})

/** Acts whenever what has failed for lack of a connection may be had again. Returns what ends the waiting. */
export function onReconnect(act: () => void): () => void {
  waiting.add(act)
  // The server, which draws pages with the same modules, hears of no line.
  globalThis.addEventListener?.('online', act)
  return () => {
    waiting.delete(act)
    removeEventListener('online', act)
  }
}

/** The same, and when the viewer is back on a page that was left meanwhile. */
export function onReconnectOrReturn(act: () => void): () => void {
  const stopWaiting = onReconnect(act)
  addEventListener('pageshow', act)
  return () => {
    stopWaiting()
    removeEventListener('pageshow', act)
  }
}
