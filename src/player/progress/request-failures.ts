import { isPermanentError, isUnauthorizedError } from '@/shared/api/errors/api-errors'

/** A 401 may be transient: the viewer may still be signed in. */
export function isPermanentFailure(error: unknown): boolean {
  return isPermanentError(error) && !isUnauthorizedError(error)
}

/**
 * Retries once after a 401. The API client rejects such a request only after a session check, so a viewer who is
 * still signed in succeeds now. For anybody else the player unmounts.
 */
export async function retryUnauthorized<Result>(send: () => Promise<Result>): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    if (!isUnauthorizedError(error)) throw error
    return send()
  }
}
