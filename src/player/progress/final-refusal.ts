import { AppError } from '@/shared/api/errors'

/** Whether the server has refused for good: the same request would be refused again. */
export function isFinalRefusal(error: unknown): boolean {
  return (
    error instanceof AppError && error.status >= 400 && error.status <= 499 && error.status !== 429
  )
}
