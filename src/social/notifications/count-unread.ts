const readMarkers = new Set<() => Promise<unknown>>()
let markedReadCount = 0

/**
 * Registers a view that marks what it shows as read, e.g. an open conversation, so that the bell doesn't count it.
 * `markRead` resolves once the server knows. Returns the cleanup function.
 */
export function registerReadMarker(markRead: () => Promise<unknown>): () => void {
  readMarkers.add(markRead)
  return () => {
    readMarkers.delete(markRead)
  }
}

/** Call after the server has marked something as read: counts that were requested before are stale. */
export function reportMarkedRead(): void {
  markedReadCount += 1
}

/**
 * Fetches the unread count. When it has grown, open views first mark what they show as read. `last` is the previous count.
 */
export async function countUnread(last: number, count: () => Promise<number>): Promise<number> {
  const countBefore = markedReadCount
  const unread = await count()
  if (unread <= last) return unread
  await Promise.allSettled(Array.from(readMarkers, (markRead) => markRead()))
  return markedReadCount === countBefore ? unread : countUnread(last, count)
}
