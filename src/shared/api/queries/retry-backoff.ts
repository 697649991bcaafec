import type { Query } from '@tanstack/react-query'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { AppError, isTransientError } from '../errors/api-errors'

/** The delay doubles with each failure in a row. */
const firstDelayMs = 2000
const maxDelayMs = 30_000
/** Keeps all open pages from retrying at the same moment after an outage. */
const jitterMs = Math.random() * 1000

/** Each query's `errorUpdateCount` at its last success: React Query never resets that count. */
const failuresBeforeSuccess = new WeakMap<Query, number>()

/**
 * The delay in milliseconds before a transient failure is retried, or false for no retry. It is the `refetchInterval` of
 * every query, so only queries on screen are retried, and only while the page is visible.
 */
export function retryBackoff(query: Query): number | false {
  const { status, data, error, errorUpdateCount, fetchMeta } = query.state
  if (status === 'success') failuresBeforeSuccess.set(query, errorUpdateCount)
  if (!isTransientError(error)) return false
  const retryAfter = retryAfterMs(error)
  // Pages without data have a retry button, and so do lists whose next page has failed. It doesn't help while the query
  // is rate limited.
  const hasRetryButton = data === undefined || fetchMeta?.fetchMore !== undefined
  if (hasRetryButton && retryAfter === 0) return false
  const failures = errorUpdateCount - (failuresBeforeSuccess.get(query) ?? 0)
  const backoff = Math.min(firstDelayMs * 2 ** (failures - 1), maxDelayMs)
  return clampTimerDelay(Math.max(retryAfter, backoff) + jitterMs)
}

/** The server has sent a `retry_after_seconds` that isn't over yet. */
export function isRateLimited({ state: { error, errorUpdatedAt } }: Query): boolean {
  const elapsed = Date.now() - errorUpdatedAt
  // Negative when the device's clock was set back.
  return elapsed >= 0 && elapsed < retryAfterMs(error)
}

function retryAfterMs(error: Error | null): number {
  return error instanceof AppError ? (error.retryAfterSeconds ?? 0) * 1000 : 0
}
