import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { appendUniqueById, dedupeById, shuffleItems } from '../deck/shuffle-and-dedupe'

/** All titles that were ever in the deck, and the position of the current one. */
interface SwipeDeck {
  items: readonly AnimeResponse[]
  index: number
}

export const emptyDeck: SwipeDeck = { items: [], index: 0 }

/** Related titles first, then recommendations. */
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

/** Removes a title that was added to the list by the search. */
export function removeFromDeck({ items, index }: SwipeDeck, animeId: number): SwipeDeck {
  const isUpcoming = (position: number) => position >= index
  return {
    items: items.filter(({ id }, position) => id !== animeId || !isUpcoming(position)),
    index,
  }
}
