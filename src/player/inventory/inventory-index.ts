/*
 * Turns one list of entries into two lookup maps, by content id and by source id, which share the
 * same loaders.
 */
import entries from 'virtual:player-audio-reviews'

/** Loads what is known of one title's videos. */
export type InventoryLoader = () => Promise<unknown>

export const byContent: ReadonlyMap<number, InventoryLoader> = new Map(
  entries.map(([contentId, , load]) => [contentId, load]),
)

/**
 * An entry with several source ids gets one key for each.
 */
export const bySource: ReadonlyMap<string, InventoryLoader> = new Map(
  entries.flatMap(([, sourceIds, load]) => sourceIds.map((sourceId) => [sourceId, load] as const)),
)
