import type { InvalidateQueryFilters, Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { isRateLimited, retryBackoff } from './retry-backoff'

/** A read without a reply for so long, in milliseconds, keeps nothing waiting any more. */
const longestWait = 30_000

/** The one read more that follows the read under way. */
const nextReads = new WeakMap<Query, Promise<void>>()

/**
 * Marks what the filters find as out of date and reads again what is on screen. It settles once that has ended,
 * well or badly. A read under way goes on to its end, and one more follows it, however often this is asked for
 * meanwhile: starting over each time would keep every reply away while changes come faster than replies.
 */
export async function invalidateQueries(
  client: QueryClient,
  filters: InvalidateQueryFilters = {},
): Promise<void> {
  const { refetchType = 'active' } = filters
  const refresh = (query: Query) => {
    const read = async () => {
      if (isRateLimited(query)) return
      await client.invalidateQueries({ queryKey: query.queryKey, exact: true, refetchType })
    }
    if (!query.promise) return read()
    const next = nextReads.get(query) ?? readWhenIdle(query, read)
    nextReads.set(query, next)
    return next
  }
  await Promise.all(client.getQueryCache().findAll(filters).map(refresh))
}

/**
 * The same for what others change, which may be several times a second: they don't shorten the pause after a
 * failure, as what the viewer does may.
 */
export function invalidateUnlessBackingOff(client: QueryClient, queryKey: QueryKey): Promise<void> {
  const isPausing = (query: Query) =>
    query.state.fetchStatus === 'idle' && retryBackoff(query) !== false
  return invalidateQueries(client, { queryKey, predicate: (query) => !isPausing(query) })
}

/** Forgets what isn't on screen, so that a page opened later doesn't show it as it was. */
export function resetInactiveQueries(client: QueryClient, filters: InvalidateQueryFilters): void {
  const hidden = client.getQueryCache().findAll({ ...filters, type: 'inactive' })
  for (const query of hidden) query.reset()
}

export function invalidateOrReset(
  client: QueryClient,
  filters: InvalidateQueryFilters,
): Promise<void> {
  resetInactiveQueries(client, filters)
  return invalidateQueries(client, filters)
}

async function readWhenIdle(query: Query, read: () => Promise<void>): Promise<void> {
  const giveUp = () => void query.cancel({ revert: true })
  const timer = setTimeout(giveUp, longestWait)
  // Another read may take the place of the one under way, say that of a list's next page.
  while (query.promise) await query.promise.catch(() => {})
  clearTimeout(timer)
  nextReads.delete(query)
  await read()
}
