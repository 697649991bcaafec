/*
 * Builds two lookup maps, by content id and by source id, from the virtual module's entries; both
 * hold the same loader function for a title, so callers can avoid repeated loads by comparing
 * functions.
 */
import entries from 'virtual:player-audio-reviews'
import { loadScript } from '@/shared/ui/on-demand/load-script'

/** Loads the inventory records of one title. */
export type InventoryLoader = () => Promise<unknown>

const titles = entries.map(([contentId, sourceIds, importTitle]) => {
  const load: InventoryLoader = async () => (await loadScript(importTitle)).default
  return { contentId, sourceIds, load }
})

export const byContent: ReadonlyMap<number, InventoryLoader> = new Map(
  titles.map(({ contentId, load }) => [contentId, load]),
)

export const bySource: ReadonlyMap<string, InventoryLoader> = new Map(
  titles.flatMap(({ sourceIds, load }) => sourceIds.map((sourceId) => [sourceId, load] as const)),
)
