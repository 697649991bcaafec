import type { Query } from '@tanstack/react-query'
import { clampTimerDelay } from '@/shared/utils/timer-delay'
import { AppError, isTransientError } from '../errors/api-errors'

/** What could not be read again is tried after so long, in milliseconds, then after twice as long. */
const firstPause = 2000
const longestPause = 30_000
/** Pages whose reads have failed at one moment don't all go on at one moment. */
const spread = Math.random() * 1000

/** How often a query had failed when it was last read: the library itself never begins to count anew. */
const formerFailures = new WeakMap<Query, number>()

/**
 * After how many milliseconds a query that has failed in passing is read again by itself, or false. Every query has this
 * for its `refetchInterval`, so that only what is on screen goes on, and only while somebody looks at the page.
 */
export function retryBackoff(query: Query): number | false {
  const { status, data, error, errorUpdateCount, fetchMeta } = query.state
  if (status === 'success') formerFailures.set(query, errorUpdateCount)
  if (!isTransientError(error)) return false
  const asked = askedPause(error)
  // A page without data offers to repeat the read, and so does a list without its next page. During the server's own
  // pause that wouldn't help.
  const isOffered = data === undefined || fetchMeta?.fetchMore !== undefined
  if (isOffered && asked === 0) return false
  const failures = errorUpdateCount - (formerFailures.get(query) ?? 0)
  const own = Math.min(firstPause * 2 ** (failures - 1), longestPause)
  return clampTimerDelay(Math.max(asked, own) + spread)
}

/** The server has named a time until which it wants to hear nothing of this. */
export function isRateLimited({ state: { error, errorUpdatedAt } }: Query): boolean {
  const passed = Date.now() - errorUpdatedAt
  // Somebody may have set the clock back.
  return passed >= 0 && passed < askedPause(error)
}

function askedPause(error: Error | null): number {
  return error instanceof AppError ? (error.retryAfterSeconds ?? 0) * 1000 : 0
}
