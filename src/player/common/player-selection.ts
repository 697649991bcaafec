/*
 * Reduces a selection to one string of its source, season and episode, so that two separate
 * objects can be compared by content.
 */
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'

/** Compares numbers as text: "01" isn't "1". */
export function isSamePlayerSelection(
  one: PlayerSelection | null,
  other: PlayerSelection | null,
): boolean {
  // Null is the same only as null.
  if (!one || !other) return one === other
  return playerSelectionKey(one) === playerSelectionKey(other)
}

export function playerSelectionKey(selection: PlayerSelection): string {
  return JSON.stringify([selection.source_id, selection.season_number, selection.episode_number])
}
