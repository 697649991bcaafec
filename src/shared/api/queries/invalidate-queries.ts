import {
  type InvalidateQueryFilters,
  notifyManager,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query'
import { isRateLimited, retryBackoff } from './retry-backoff'

/** A fetch that takes longer is cancelled, so that the next one can start. */
const fetchTimeoutMs = 30_000

/** The refetch that follows the running fetch of a query. */
const nextRefetches = new WeakMap<Query, Promise<void>>()

/**
 * Like `queryClient.invalidateQueries`, but never cancels a running fetch: a single refetch follows it, however many
 * changes arrive meanwhile. Otherwise frequent changes would keep every response from being shown. Ends once the page has
 * rendered the new data.
 */
export async function invalidateQueries(
  client: QueryClient,
  filters: InvalidateQueryFilters = {},
): Promise<void> {
  const { refetchType = 'active' } = filters
  const invalidate = (query: Query) => {
    const refetch = async () => {
      if (isRateLimited(query)) return
      await client.invalidateQueries({ queryKey: query.queryKey, exact: true, refetchType })
    }
    if (!query.promise) return refetch()
    const next = nextRefetches.get(query) ?? refetchWhenIdle(query, refetch)
    nextRefetches.set(query, next)
    return next
  }
  await Promise.all(client.getQueryCache().findAll(filters).map(invalidate))
  // React Query notifies components in a later task.
  await new Promise<void>((resolve) => notifyManager.schedule(resolve))
}

/** For changes by others: these may be frequent, and must not shorten the backoff. */
export function invalidateUnlessBackingOff(client: QueryClient, queryKey: QueryKey): Promise<void> {
  const isBackingOff = (query: Query) =>
    query.state.fetchStatus === 'idle' && retryBackoff(query) !== false
  return invalidateQueries(client, { queryKey, predicate: (query) => !isBackingOff(query) })
}

/** Pages that are opened later load their data anew instead of showing the old one first. */
export function resetInactiveQueries(client: QueryClient, filters: InvalidateQueryFilters): void {
  const inactive = client.getQueryCache().findAll({ ...filters, type: 'inactive' })
  for (const query of inactive) query.reset()
}

export function invalidateOrReset(
  client: QueryClient,
  filters: InvalidateQueryFilters,
): Promise<void> {
  resetInactiveQueries(client, filters)
  return invalidateQueries(client, filters)
}

async function refetchWhenIdle(query: Query, refetch: () => Promise<void>): Promise<void> {
  const cancel = () => void query.cancel({ revert: true })
  const timer = setTimeout(cancel, fetchTimeoutMs)
  // Another fetch may replace the running one, such as that of a list's next page.
  while (query.promise) await query.promise.catch(() => {})
  clearTimeout(timer)
  nextRefetches.delete(query)
  await refetch()
}
