import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { isRateLimited } from '@/shared/api/queries/retry-backoff'
import { sessionSignal } from '@/shared/session/session-signal'
import { findItemCursor, hasItem, mapCachedItems } from './cached-items'
import type { CursorPagesMeta } from './cursor-pagination'

/**
 * Refetches the data of one changed item. For a list that is only the item's page, so that nothing moves under the
 * viewer's finger. All other queries become stale.
 */
export async function refreshItem(
  client: QueryClient,
  queryKey: QueryKey,
  id: string,
): Promise<void> {
  const refresh = (query: Query) => {
    const cursor = findItemCursor(query.state.data, id)
    // A running fetch may have started before the change, so the whole list is refetched.
    const isFetching = query.state.fetchStatus !== 'idle'
    if (cursor === undefined || isFetching || isRateLimited(query)) {
      return invalidateQueries(client, { queryKey: query.queryKey, exact: true })
    }
    return query.fetch(undefined, { initialPromise: refetchPage(query, cursor) }).catch(() => {})
  }
  const predicate = ({ state }: Query) => hasItem(state.data, id)
  const active = client.getQueryCache().findAll({ queryKey, type: 'active', predicate })
  await Promise.all(active.map(refresh))
  await client.invalidateQueries({ queryKey, refetchType: 'none' })
}

/** Resolves to the whole list with the refetched page. */
async function refetchPage(query: Query, cursor: string | null): Promise<unknown> {
  const { loadPage } = query.meta as CursorPagesMeta
  const { items } = await loadPage(cursor, sessionSignal())
  const updated = new Map(items.map((item) => [item.id, item]))
  return mapCachedItems(query.state.data, (item) => [updated.get(item.id) ?? item])
}
