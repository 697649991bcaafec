import { AppError, isUnauthorizedError } from '@/shared/api/errors'

/** Whether the server has refused for good: the same request would be refused again. */
export function isFinalRefusal(error: unknown): boolean {
  if (!(error instanceof AppError) || isUnauthorizedError(error)) return false
  return error.status >= 400 && error.status <= 499 && error.status !== 429
}

/**
 * Sends once more what was refused for want of a sign-in. Such a call fails only when the session has been looked at:
 * whoever is still signed in is let in now, and for anybody else the player goes.
 */
export async function sendAsViewer<Reply>(send: () => Promise<Reply>): Promise<Reply> {
  try {
    return await send()
  } catch (error) {
    if (!isUnauthorizedError(error)) throw error
    return send()
  }
}
