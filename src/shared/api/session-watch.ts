/** What the session does for every call of the API but its own. */
export interface SessionWatch {
  /**
   * Resolves once it is sure in whose name a command goes out, and rejects when that person has gone. Undefined
   * when there is no doubt: the command goes out at once, even if its page closes in the same moment.
   */
  confirmViewer: () => Promise<void> | undefined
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

export function confirmViewer(): Promise<unknown> | undefined {
  const doubts = [...watches].map((watch) => watch.confirmViewer()).filter(Boolean)
  return doubts.length > 0 ? Promise.all(doubts) : undefined
}

export async function notifyUnauthorized(sentAt: number): Promise<void> {
  await Promise.all([...watches].map((watch) => watch.hearRefusal(sentAt)))
}
