/** What the session does for every API request except its own. */
export interface AuthInterceptor {
  /**
   * Undefined while the session is fresh. When it is stale, resolves after the session check, and rejects if another
   * person or nobody is signed in by now.
   */
  confirmSession: () => Promise<void> | undefined
  /** Checks the session after a 401 response. `sentAt` is the request's `performance.now()`. */
  onUnauthorized: (sentAt: number) => Promise<void>
}

let current: AuthInterceptor | undefined

/** Returns a function that removes it. */
export function setAuthInterceptor(interceptor: AuthInterceptor): () => void {
  current = interceptor
  return () => {
    if (current === interceptor) current = undefined
  }
}

export const confirmSession = () => current?.confirmSession()

export const notifyUnauthorized = async (sentAt: number) => current?.onUnauthorized(sentAt)
