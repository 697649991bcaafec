import { type Static, Type } from 'typebox'
import { check } from './check'
import { PlayerSourceCoordinates, PlayerSourceId } from './player-catalog.contract'
import { nullable, record } from './schemas'

const someText = Type.String({ minLength: 1 })

/** A dub's displayed name and language, verified by listening. */
export const AudioTrackPresentation = record({ label: someText, language: nullable(someText) })
export type AudioTrackPresentation = Static<typeof AudioTrackPresentation>

/** Name, language and quality exactly as in the stream. Null matches any quality. */
export const InventoryAudioTrack = record({
  name: someText,
  language: nullable(someText),
  quality: nullable(someText),
  presentation: AudioTrackPresentation,
})
export type InventoryAudioTrack = Static<typeof InventoryAudioTrack>

/** The known dubs of a video. `inventory_complete` means all of them. */
export const AudioTrackInventoryRecord = record({
  source: PlayerSourceCoordinates,
  source_id: PlayerSourceId,
  inventory_complete: Type.Boolean(),
  audio_tracks: Type.Array(InventoryAudioTrack, { minItems: 1 }),
})
export type AudioTrackInventoryRecord = Static<typeof AudioTrackInventoryRecord>

/** All verified videos of a title. */
export const AudioTrackInventory = record({
  evidence: Type.Array(Type.String()),
  records: Type.Array(AudioTrackInventoryRecord),
})
export type AudioTrackInventory = Static<typeof AudioTrackInventory>

export const isAudioTrackInventory = check(AudioTrackInventory)
