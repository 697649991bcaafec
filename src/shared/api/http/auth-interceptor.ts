/** What the session does for every call of the API but its own. */
export interface AuthInterceptor {
  /**
   * Undefined when there is no doubt who is signed in. Else it resolves once that is sure, and rejects when the viewer
   * has gone: nothing may go out in another person's name.
   */
  confirmSession: () => Promise<void> | undefined
  /** Looks into a refusal for want of a sign-in, if it is news. `sentAt` is the call's `performance.now()`. */
  onUnauthorized: (sentAt: number) => Promise<void>
}

let current: AuthInterceptor | undefined

/** Returns what ends the watch. */
export function setAuthInterceptor(watch: AuthInterceptor): () => void {
  current = watch
  return () => {
    if (current === watch) current = undefined
  }
}

export const confirmSession = () => current?.confirmSession()

export const notifyUnauthorized = async (sentAt: number) => current?.onUnauthorized(sentAt)
