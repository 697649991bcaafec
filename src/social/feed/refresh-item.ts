import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { refreshQueries } from '@/shared/api/refresh'
import { viewerSignal } from '@/shared/session/viewer-signal'
import type { CursorPagesMeta } from './cursor-pages'
import { changeItems, cursorOfItem, holdsItem } from './listed-items'

/**
 * Reads again what shows one item that has changed. Of a list that is the item's page alone, and nothing moves for
 * it: the viewer's finger is still there. Everything else counts as out of date.
 */
export async function refreshItem(
  client: QueryClient,
  queryKey: QueryKey,
  id: string,
): Promise<void> {
  const predicate = ({ state }: Query) => holdsItem(state.data, id)
  await refreshQueries(client, { queryKey, type: 'active', predicate }, (query) => {
    const cursor = cursorOfItem(query.state.data, id)
    return cursor === undefined ? undefined : readPage(query, cursor)
  })
  await client.invalidateQueries({ queryKey, refetchType: 'none' })
}

/** Resolves to the whole list, with what the page holds now. */
async function readPage(query: Query, cursor: string | null): Promise<unknown> {
  const { loadPage } = query.meta as CursorPagesMeta
  const { items } = await loadPage(cursor, viewerSignal())
  const renewed = new Map(items.map((item) => [item.id, item]))
  return changeItems(query.state.data, (item) => [renewed.get(item.id) ?? item])
}
