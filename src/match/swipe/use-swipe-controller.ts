/*
 * Keeps the deck of cards and fills it from two queries: recommendations for the list as a whole,
 * and titles related to the one just saved. A save runs through the actions, which call back here
 * to note the id and change the deck. An added title then becomes the expansion id, its related
 * titles are appended, and the expansion is closed so that the next choice can be made.
 */
import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { useRelationsAndRecommendations } from '@/catalog/api/recommendations-api'
import type { AnimeExploreResponse } from '@/shared/contracts/discovery.contract'
import { advanceDeck, appendToDeck, buildSwipeBatch, emptyDeck, removeFromDeck } from './swipe-deck'
import { useSwipeActions } from './use-swipe-actions'
import { useSwipePersist } from './use-swipe-persist'
import { useSwipeSources } from './use-swipe-sources'

/** A deck of recommendations for a list. It grows with every title that is added to the list. */
export function useSwipeController(listId: string | null) {
  const sources = useSwipeSources(listId)
  const [deck, setDeck] = useState(emptyDeck)
  /** Saved or skipped on this visit. The refetched list may not contain them yet. */
  const [savedIds, setSavedIds] = useState<readonly number[]>([])
  const currentAnime = deck.items[deck.index] ?? null
  const actions = useSwipeActions({
    currentAnime,
    persistAnime: useSwipePersist(listId),
    onSaved(animeId, source) {
      setSavedIds((ids) => [...ids, animeId])
      // A swiped card stays in the deck until its exit ends and `advance` runs. A title saved from
      // the search has no exit, so it is taken out at once.
      if (source === 'search') setDeck((current) => removeFromDeck(current, animeId))
    },
    advance: (animeId) => setDeck((current) => advanceDeck(current, animeId)),
  })
  const { expansionId, isSaving, completeExpansion } = actions
  const expansion = useRelationsAndRecommendations(expansionId === null ? [] : [expansionId])

  const addToDeck = useEffectEvent(
    (related: AnimeExploreResponse, processedIds: readonly number[]) => {
      // Read through an effect event, `savedIds` is current here without being a dependency, so a
      // save alone doesn't append the batch again.
      const excluded = new Set([...processedIds, ...savedIds])
      const batch = buildSwipeBatch(related.relations, related.recommendations, excluded)
      setDeck((current) => appendToDeck(current, batch))
    },
  )
  const { recommendations, processedIds } = sources
  // Before the paint, or an empty deck would flash.
  useLayoutEffect(() => {
    // Data that arrives during a save waits: `isSaving` is a dependency, so the effect runs again
    // when the save ends.
    if (recommendations && !isSaving) addToDeck(recommendations, processedIds)
  }, [recommendations, processedIds, isSaving])

  const expanded = expansion.isSuccess && !expansion.isFetching ? expansion.data : undefined
  const expand = useEffectEvent((related: AnimeExploreResponse, animeId: number) => {
    addToDeck(related, processedIds)
    completeExpansion(animeId)
  })
  useLayoutEffect(() => {
    if (expanded && expansionId !== null) expand(expanded, expansionId)
  }, [expanded, expansionId])

  return {
    sources,
    actions,
    expansion,
    currentAnime,
    nextAnime: deck.items[deck.index + 1] ?? null,
    remainingCount: deck.items.length - deck.index,
    isLoading: sources.isLoading || (currentAnime === null && expansion.isFetching),
  }
}

export type SwipeController = ReturnType<typeof useSwipeController>
