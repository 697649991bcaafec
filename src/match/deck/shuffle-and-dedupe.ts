/*
 * Shuffles lists and joins them by numeric id, which `joinPages` does with `idOf` as the key.
 */
import { joinPages } from '@/catalog/api/join-pages'

interface Identified {
  id: number
}

const idOf = ({ id }: Identified) => id

export function shuffleItems<Item>(items: readonly Item[]): Item[] {
  const shuffled = [...items]
  // Each step swaps the last open place with a random one up to and including itself: three items
  // draw from 0–2, then 0–1. Excluding itself would bias the order.
  for (let last = shuffled.length - 1; last > 0; last -= 1) {
    const randomIndex = Math.floor(Math.random() * (last + 1))
    const item = shuffled[last] as Item
    shuffled[last] = shuffled[randomIndex] as Item
    shuffled[randomIndex] = item
  }
  return shuffled
}

export function dedupeById<Item extends Identified>(items: readonly Item[]): Item[] {
  return joinPages([items], idOf)
}

/** Appends the items whose ids are new. */
export function appendUniqueById<Item extends Identified>(
  items: readonly Item[],
  newItems: readonly Item[],
): Item[] {
  return joinPages([items, newItems], idOf)
}
