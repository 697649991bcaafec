import { AppError } from '@/shared/api/errors'

/**
 * Whether the server has refused for good: the same request would be refused again. After `UNAUTHORIZED` the
 * session is checked: whoever is still signed in goes on, and for anybody else the player goes.
 */
export function isFinalRefusal(error: unknown): boolean {
  if (!(error instanceof AppError)) return false
  return (
    error.status >= 400 &&
    error.status <= 499 &&
    error.status !== 429 &&
    error.code !== 'UNAUTHORIZED'
  )
}
