/** What the session does for every call of the API but its own. */
export interface SessionWatch {
  /** Resolves once it is sure in whose name a command goes out. Rejects when that person has gone. */
  confirmViewer: () => Promise<void>
  /** Looks into a refusal for want of a sign-in, if it is news. `sentAt` is the call's `performance.now()`. */
  hearRefusal: (sentAt: number) => Promise<void>
}

const watches = new Set<SessionWatch>()

/** Returns what ends the watch. */
export function watchCalls(watch: SessionWatch): () => void {
  watches.add(watch)
  return () => {
    watches.delete(watch)
  }
}

export async function confirmViewer(): Promise<void> {
  await Promise.all([...watches].map((watch) => watch.confirmViewer()))
}

export async function notifyUnauthorized(sentAt: number): Promise<void> {
  await Promise.all([...watches].map((watch) => watch.hearRefusal(sentAt)))
}
