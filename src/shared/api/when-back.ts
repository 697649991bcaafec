/**
 * Acts when what has failed for lack of a line may be had again: the network is back, or the viewer is, to a page that
 * was left meanwhile. Returns what ends the waiting.
 */
export function whenBack(act: () => void): () => void {
  const waiting = new AbortController()
  for (const event of ['online', 'pageshow']) addEventListener(event, act, waiting)
  return () => waiting.abort()
}
