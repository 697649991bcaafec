import { isPermanentError, isUnauthorizedError } from '@/shared/api/errors/api-errors'

/** For want of a sign-in, a viewer who is still signed in may be refused for a moment only. */
export function isPermanentFailure(error: unknown): boolean {
  return isPermanentError(error) && !isUnauthorizedError(error)
}

/**
 * Sends once more what was refused for want of a sign-in. Such a call fails only when the session has been looked at:
 * whoever is still signed in is let in now, and for anybody else the player goes.
 */
export async function retryUnauthorized<Result>(send: () => Promise<Result>): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    if (!isUnauthorizedError(error)) throw error
    return send()
  }
}
