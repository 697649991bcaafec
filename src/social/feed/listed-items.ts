import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query'

type Pages<Item> = InfiniteData<{ items: readonly Item[] }>

const hasPages = <Item>(data: unknown): data is Pages<Item> =>
  typeof data === 'object' && data !== null && 'pages' in data

/**
 * Changes an item at once in all lists of a family that hold it, before they are read again; `change` returns
 * what stands in its place.
 */
export function changeListedItem<Item extends { id: string }>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  id: string,
  change: (item: Item) => Item[],
): void {
  queryClient.setQueriesData<unknown>({ queryKey }, (data: unknown) => {
    if (!hasPages<Item>(data)) return data
    const pages = data.pages.map((page) => ({
      ...page,
      items: page.items.flatMap((item) => (item.id === id ? change(item) : item)),
    }))
    return { ...data, pages }
  })
}
