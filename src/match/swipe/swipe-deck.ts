import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { appendUniqueById, dedupeById, shuffleItems } from '../deck/shuffle-and-dedupe'

/** Every title that was ever in the deck, and how many of them are done. */
interface SwipeDeck {
  items: readonly AnimeResponse[]
  index: number
}

export const emptyDeck: SwipeDeck = { items: [], index: 0 }

/** Titles for the deck: first the relatives of what is liked, then the recommended ones. */
export function buildSwipeBatch(
  relations: readonly AnimeResponse[],
  recommendations: readonly AnimeResponse[],
  excludedIds: ReadonlySet<number>,
): AnimeResponse[] {
  const open = (titles: readonly AnimeResponse[]) =>
    shuffleItems(titles.filter(({ id }) => !excludedIds.has(id)))
  return dedupeById([...open(relations), ...open(recommendations)])
}

export function appendToDeck({ items, index }: SwipeDeck, batch: AnimeResponse[]): SwipeDeck {
  return { items: appendUniqueById(items, batch), index }
}

export function advanceDeck({ items, index }: SwipeDeck, animeId: number): SwipeDeck {
  if (items[index]?.id !== animeId) {
    throw new Error('Swipe completion does not match the current card')
  }
  return { items, index: index + 1 }
}

/** Takes a title out that has found its way into the list by another road. */
export function removeFromDeck({ items, index }: SwipeDeck, animeId: number): SwipeDeck {
  const isToCome = (position: number) => position >= index
  return {
    items: items.filter(({ id }, position) => id !== animeId || !isToCome(position)),
    index,
  }
}
