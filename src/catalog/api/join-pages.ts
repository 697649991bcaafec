import type { AnimeResponse } from '@/shared/contracts/anime.contract'
/**
 * Flattens the pages and removes duplicates, which occur when a list changes between two requests. Whether there is a
 * next page has to be decided on the unchanged pages.
 */
export function joinPages<Item>(
  pages: readonly (readonly Item[])[],
  keyOf: (item: Item) => string | number,
): Item[] {
  const items = new Map<string | number, Item>()
  for (const item of pages.flat()) {
    const key = keyOf(item)
    if (!items.has(key)) items.set(key, item)
  }
  return [...items.values()]
}

/** A response may contain a title twice. */
export function distinctTitles(titles: AnimeResponse[]): AnimeResponse[] {
  return joinPages([titles], ({ id }) => id)
}
