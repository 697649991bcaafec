const looks = new Set<() => Promise<unknown>>()
let timesSeen = 0

/**
 * For what shows its news by itself, say an open conversation: to its viewer they aren't new, and the bell doesn't
 * count them. `look` ends once all that is known is on screen and told to the server. Returns what ends this.
 */
export function registerReadMarker(look: () => Promise<unknown>): () => void {
  looks.add(look)
  return () => {
    looks.delete(look)
  }
}

/** The server has been told that something has been seen: it counts less from now on. */
export function reportMarkedRead(): void {
  timesSeen += 1
}

/** Counts what is new to the viewer. `known` is what they were told last. */
export async function countUnread(known: number, count: () => Promise<number>): Promise<number> {
  const timesBefore = timesSeen
  const news = await count()
  if (news <= known) return news
  await Promise.allSettled(Array.from(looks, (look) => look()))
  return timesSeen === timesBefore ? news : countUnread(known, count)
}
