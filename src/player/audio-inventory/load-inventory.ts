/*
 * Finds audio track records for a set of source ids or for the coordinates of one stream. Both
 * lookups import the index, take loaders from it, load and validate whole titles, and then pick
 * the matching records. The signal is checked around the waits, because neither the import nor the
 * loaders receive it.
 */
import {
  type AudioTrackInventoryRecord,
  isAudioTrackInventory,
} from '@/shared/contracts/audio-inventory.contract'
import type { PlayerSourceCoordinates } from '@/shared/contracts/player-catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import type { AudioInventory } from '../dubs/audio-choice'
import type { InventoryLoader } from './inventory-index'

export async function loadInventoryModule(
  load: InventoryLoader,
  signal: AbortSignal,
): Promise<AudioTrackInventoryRecord[]> {
  signal.throwIfAborted()
  const content = await load()
  // Comes before the validation, so an aborted load rejects with the abort reason even if its
  // content is invalid.
  signal.throwIfAborted()
  return requireValid(content, isAudioTrackInventory, 'Некорректные проверенные дорожки плеера')
    .records
}

/** The index alone is larger than a page's script, so it is loaded with the first lookup. */
async function loadIndex(signal: AbortSignal) {
  signal.throwIfAborted()
  const index = await loadScript(() => import('./inventory-index'))
  signal.throwIfAborted()
  return index
}

/** The records of the given videos. Videos without a record are left out. */
export async function loadInventoryBySource(
  sourceIds: readonly string[],
  signal: AbortSignal,
): Promise<AudioInventory> {
  const { bySource } = await loadIndex(signal)
  // Videos of one title share a loader, which the set keeps once. An unknown id becomes an empty
  // array and vanishes in flatMap.
  const loaders = new Set(sourceIds.flatMap((sourceId) => bySource.get(sourceId) ?? []))
  // One title that fails rejects the whole lookup.
  const titles = await Promise.all([...loaders].map((load) => loadInventoryModule(load, signal)))
  signal.throwIfAborted()
  const requested = new Set(sourceIds)
  const found = titles.flat().filter(({ source_id }) => requested.has(source_id))
  return new Map(found.map((record) => [record.source_id, record]))
}

/** The record of one stream, by the provider's own ids. */
export async function loadInventoryRecord(
  { content_id, episode_id, variant_id }: PlayerSourceCoordinates,
  signal: AbortSignal,
): Promise<AudioTrackInventoryRecord | undefined> {
  const { byContent } = await loadIndex(signal)
  const load = byContent.get(content_id)
  if (!load) return undefined
  const videos = await loadInventoryModule(load, signal)
  return videos.find(
    ({ source }) => source.episode_id === episode_id && source.variant_id === variant_id,
  )
}
