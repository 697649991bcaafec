import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { isRateLimited } from '@/shared/api/queries/retry-backoff'
import { sessionSignal } from '@/shared/session/session-signal'
import { findItemCursor, hasItem, mapCachedItems } from './cached-items'
import type { CursorPagesMeta } from './cursor-pagination'

/**
 * Reads again what shows one item that has changed. Of a list that is the item's page alone, and nothing moves for
 * it: the viewer's finger is still there. Everything else counts as out of date.
 */
export async function refreshItem(
  client: QueryClient,
  queryKey: QueryKey,
  id: string,
): Promise<void> {
  const refresh = (query: Query) => {
    const cursor = findItemCursor(query.state.data, id)
    // A read under way may have begun before the change: all of it is read once more.
    const isReading = query.state.fetchStatus !== 'idle'
    if (cursor === undefined || isReading || isRateLimited(query)) {
      return invalidateQueries(client, { queryKey: query.queryKey, exact: true })
    }
    return query.fetch(undefined, { initialPromise: readPage(query, cursor) }).catch(() => {})
  }
  const predicate = ({ state }: Query) => hasItem(state.data, id)
  const shown = client.getQueryCache().findAll({ queryKey, type: 'active', predicate })
  await Promise.all(shown.map(refresh))
  await client.invalidateQueries({ queryKey, refetchType: 'none' })
}

/** Resolves to the whole list, with what the page holds now. */
async function readPage(query: Query, cursor: string | null): Promise<unknown> {
  const { loadPage } = query.meta as CursorPagesMeta
  const { items } = await loadPage(cursor, sessionSignal())
  const renewed = new Map(items.map((item) => [item.id, item]))
  return mapCachedItems(query.state.data, (item) => [renewed.get(item.id) ?? item])
}
