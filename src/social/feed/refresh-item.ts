import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query'
import { refreshQueries } from '@/shared/api/refresh'

/** Posts that have just changed. While there are any, lists read only those pages again that hold them. */
const changedIds = new Set<string>()

/** How many refreshes are under way that need every page. */
let wholeRefreshes = 0

/** What needn't be read again of a list. */
export function unchangedPage<Page extends { items: readonly { id: string }[] }>(
  client: QueryClient,
  queryKey: QueryKey,
  cursor: string | null,
): Page | undefined {
  if (changedIds.size === 0 || wholeRefreshes > 0) return undefined
  const list = client.getQueryData<InfiniteData<Page>>(queryKey)
  const page = list?.pages[list.pageParams.indexOf(cursor)]
  return page?.items.some(({ id }) => changedIds.has(id)) ? undefined : page
}

/** While `refresh` runs, all pages are read again, whatever single items change meanwhile. */
export async function withAllPages(refresh: () => Promise<void>): Promise<void> {
  wholeRefreshes += 1
  try {
    await refresh()
  } finally {
    wholeRefreshes -= 1
  }
}

/** Reads again what shows one item: of a long list that is one page. The others count as out of date. */
export async function refreshItem(
  client: QueryClient,
  queryKey: QueryKey,
  id: string,
): Promise<void> {
  changedIds.add(id)
  await refreshQueries(client, { queryKey })
  changedIds.delete(id)
  await client.invalidateQueries({ queryKey, refetchType: 'none' })
}
