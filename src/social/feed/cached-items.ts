import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query'

interface Listed {
  id: string
}

type List<Item> = InfiniteData<{ items: readonly Item[] }, string | null>

const isList = <Item extends Listed>(data: unknown): data is List<Item> =>
  typeof data === 'object' && data !== null && 'pages' in data

const isItem = <Item extends Listed>(data: unknown, id: string): data is Item =>
  typeof data === 'object' && data !== null && 'id' in data && data.id === id

/** The cursor of the page that holds an item. Undefined for what isn't a list, or doesn't hold it. */
export function findItemCursor(data: unknown, id: string): string | null | undefined {
  if (!isList(data)) return undefined
  return data.pageParams[data.pages.findIndex(({ items }) => items.some((item) => item.id === id))]
}

/** Whether a query has read the item, by itself or in a list. */
export function hasItem(data: unknown, id: string): boolean {
  return isItem(data, id) || findItemCursor(data, id) !== undefined
}

/** `change` returns what stands in the place of an item. */
export function mapCachedItems<Item extends Listed>(
  data: unknown,
  change: (item: Item) => Item[],
): unknown {
  if (!isList<Item>(data)) return data
  return {
    ...data,
    pages: data.pages.map((page) => ({ ...page, items: page.items.flatMap(change) })),
  }
}

/** Changes an item at once wherever a family of queries holds it, before it is read again. */
export function updateCachedItem<Item extends Listed>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  id: string,
  change: (item: Item) => Item[],
): void {
  queryClient.setQueriesData<unknown>({ queryKey }, (data: unknown) =>
    isItem<Item>(data, id)
      ? change(data)[0]
      : mapCachedItems<Item>(data, (item) => (item.id === id ? change(item) : [item])),
  )
}
