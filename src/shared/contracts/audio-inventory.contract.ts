import { type Static, Type } from 'typebox'
import { check } from './check'
import { PlayerSourceCoordinates, PlayerSourceId } from './player-catalog.contract'
import { nullable, record } from './schemas'

const someText = Type.String({ minLength: 1 })

/** A dub's name and language as the viewer reads them, checked by somebody who has listened to it. */
export const AudioTrackPresentation = record({ label: someText, language: nullable(someText) })
export type AudioTrackPresentation = Static<typeof AudioTrackPresentation>

/** Name, language and quality are the stream's own, to the letter. Null means any quality. */
export const InventoryAudioTrack = record({
  name: someText,
  language: nullable(someText),
  quality: nullable(someText),
  presentation: AudioTrackPresentation,
})
export type InventoryAudioTrack = Static<typeof InventoryAudioTrack>

/** The dubs that one video carries: all of them, or those that are known. */
export const AudioTrackInventoryRecord = record({
  source: PlayerSourceCoordinates,
  source_id: PlayerSourceId,
  inventory_complete: Type.Boolean(),
  audio_tracks: Type.Array(InventoryAudioTrack, { minItems: 1 }),
})
export type AudioTrackInventoryRecord = Static<typeof AudioTrackInventoryRecord>

/** Every checked video of one title. */
export const AudioTrackInventory = record({
  evidence: Type.Array(Type.String()),
  records: Type.Array(AudioTrackInventoryRecord),
})
export type AudioTrackInventory = Static<typeof AudioTrackInventory>

export const isAudioTrackInventory = check(AudioTrackInventory)
