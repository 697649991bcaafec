import type { AnimeResponse } from '@/shared/contracts/anime.contract'
/**
 * The items of all pages as one list. A list that changed between two requests repeats items at the
 * seam; the first of each key stays. Whether another page follows is counted on the pages as they came.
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

/** A reply may name a title twice; a list shows it once. */
export function distinctTitles(titles: AnimeResponse[]): AnimeResponse[] {
  return joinPages([titles], ({ id }) => id)
}
