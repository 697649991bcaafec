/*
 * Checks the order and filtering of a swipe batch, and that a deck keeps out titles it has already
 * shown.
 */
import { expect, test } from 'vitest'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { advanceDeck, appendToDeck, buildSwipeBatch, emptyDeck, removeFromDeck } from './swipe-deck'

const titles = (...ids: number[]) => ids.map((id) => ({ id }) as AnimeResponse)
const idsOf = (items: readonly AnimeResponse[]) => items.map(({ id }) => id)

test('related titles come first, without duplicates and titles of the list', () => {
  const batch = idsOf(buildSwipeBatch(titles(1, 2, 3), titles(3, 4, 5, 6), new Set([2, 5])))
  // Sorted because each group is shuffled. Of the recommendations 3 to 6, title 3 is already a
  // relation and 5 is excluded, which leaves 4 and 6.
  expect(batch.slice(0, 2).sort()).toEqual([1, 3])
  expect(batch.slice(2).sort()).toEqual([4, 6])
})

test('a title is never added to the deck twice', () => {
  let deck = appendToDeck(emptyDeck, titles(1, 2, 3, 4))
  deck = advanceDeck(deck, 1)
  // Title 3 is upcoming and goes; title 1 lies before the index and stays, so the later batch
  // can't bring it back. The items end as 1, 2, 4, 5 with index 1.
  deck = removeFromDeck(removeFromDeck(deck, 3), 1)
  deck = appendToDeck(deck, titles(5, 1, 2, 5))
  expect(idsOf(deck.items.slice(deck.index))).toEqual([2, 4, 5])
  expect(() => advanceDeck(deck, 4)).toThrow('does not match the current card')
})
