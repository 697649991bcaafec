import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query'

interface HasId {
  id: string
}

type PagedData<Item> = InfiniteData<{ items: readonly Item[] }, string | null>

const isPagedData = <Item extends HasId>(data: unknown): data is PagedData<Item> =>
  typeof data === 'object' && data !== null && 'pages' in data

const isItem = <Item extends HasId>(data: unknown, id: string): data is Item =>
  typeof data === 'object' && data !== null && 'id' in data && data.id === id

/** The cursor of the page that contains an item. Undefined if the data isn't a list, or doesn't contain it. */
export function findItemCursor(data: unknown, id: string): string | null | undefined {
  if (!isPagedData(data)) return undefined
  return data.pageParams[data.pages.findIndex(({ items }) => items.some((item) => item.id === id))]
}

/** Whether a query's data is the item, or a list that contains it. */
export function hasItem(data: unknown, id: string): boolean {
  return isItem(data, id) || findItemCursor(data, id) !== undefined
}

/** `change` returns the item's replacement, or an empty array to remove it. */
export function mapCachedItems<Item extends HasId>(
  data: unknown,
  change: (item: Item) => Item[],
): unknown {
  if (!isPagedData<Item>(data)) return data
  return {
    ...data,
    pages: data.pages.map((page) => ({ ...page, items: page.items.flatMap(change) })),
  }
}

/** Updates an item in the cache of all queries below `queryKey`, before they are refetched. */
export function updateCachedItem<Item extends HasId>(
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
