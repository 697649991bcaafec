import type { AudioTrackInventoryRecord } from '@/shared/contracts/audio-inventory.contract'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { groupByKey } from '../common/arrays'
import {
  type AudioTrackPreference,
  audioPreferenceMatches,
  audioTrackPreference,
  dubKey,
} from './audio-tracks'
import { unknownDubLabel } from './dub-names'

/** Inventory records by source id. A video without a record may contain any dub. */
export type AudioInventory = ReadonlyMap<string, AudioTrackInventoryRecord>

/** The viewer's dub, and the video in which it was found. */
export interface PreferredAudio {
  sourceId: string
  preference: AudioTrackPreference
}

/** A dub in the menu, with every video that is known to contain it. */
export interface AudioChoice extends PreferredAudio {
  sourceIds: string[]
}

export function releaseSourceIds({ seasons }: PlayerTranslation): string[] {
  return seasons.flatMap(({ episodes }) => episodes.map(({ source_id }) => source_id))
}

export function releaseHasChoice(release: PlayerTranslation, choice: AudioChoice): boolean {
  if (release.audio_mode !== 'embedded') return false
  const carriers = new Set(choice.sourceIds)
  return releaseSourceIds(release).some((sourceId) => carriers.has(sourceId))
}

/** A dub without a name can't be recognised in other videos, so it applies only to the one where it was found. */
export function choiceAppliesToSource(sourceId: string, preferred: PreferredAudio | null): boolean {
  return (
    !preferred || preferred.sourceId === sourceId || preferred.preference.label !== unknownDubLabel
  )
}

export function releaseHoldsChoiceSource(
  release: PlayerTranslation | undefined,
  preferred: PreferredAudio | null,
): boolean {
  if (!preferred || release?.audio_mode !== 'embedded') return false
  return releaseSourceIds(release).includes(preferred.sourceId)
}

/** Only a complete record proves that a video lacks a dub. */
export function episodeCarriesChoice(
  sourceId: string,
  preferred: PreferredAudio,
  inventory: AudioInventory,
): boolean {
  if (!choiceAppliesToSource(sourceId, preferred)) return false
  const record = inventory.get(sourceId)
  if (!record?.inventory_complete) return true
  const dubs = [...dubsOf(record).values()]
  return dubs.some((dub) => audioPreferenceMatches(dub, preferred.preference))
}

type Dubs = ReadonlyMap<string, AudioTrackPreference>

const dubsCache = new WeakMap<object, Dubs>()

/** A video's dubs by their keys. Cached by track list, which most videos of a title share. */
export function dubsOf({ audio_tracks }: AudioTrackInventoryRecord): Dubs {
  const known = dubsCache.get(audio_tracks)
  if (known) return known
  const groups = groupByKey(audio_tracks.map(audioTrackPreference), dubKey)
  const dubs = new Map(groups.map(([first]) => [dubKey(first), first]))
  dubsCache.set(audio_tracks, dubs)
  return dubs
}
