/** What the session does for every call of the API but its own. */
export interface SessionWatch {
  /**
   * A command waits only while somebody else may be signed in by now. Resolves once it is sure in whose name it goes
   * out, and rejects when that person has gone. Undefined when there is no doubt: the command goes out at once, even if
   * its page closes in the same moment.
   */
  confirmViewer: () => Promise<void> | undefined
  /** Looks into a refusal for want of a sign-in, if it is news. `sentAt` is when the call went out. */
  hearRefusal: (sentAt: number) => Promise<void>
}

let current: SessionWatch | undefined

/** Returns what ends the watch. */
export function watchCalls(watch: SessionWatch): () => void {
  current = watch
  return () => {
    if (current === watch) current = undefined
  }
}

export const confirmViewer = () => current?.confirmViewer()

export const notifyUnauthorized = async (sentAt: number) => current?.hearRefusal(sentAt)
