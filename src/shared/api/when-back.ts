/**
 * Acts when what has failed for lack of a line may be had again: the network is back, or the viewer is, to a page that
 * was left meanwhile. Returns what ends the waiting.
 */
export function whenBack(act: () => void): () => void {
  addEventListener('online', act)
  addEventListener('pageshow', act)
  return () => {
    removeEventListener('online', act)
    removeEventListener('pageshow', act)
  }
}
