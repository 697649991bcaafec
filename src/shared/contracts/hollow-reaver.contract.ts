import { type Static, Type } from 'typebox'
import { check } from './check'
import {
  type GameCheckpointResult,
  type GameRun,
  gameCharacter,
  gameCheckpointRequest,
} from './games.contract'
import { count, largeCount, nullable, oneOf, record, uuid } from './schemas'

const volume = Type.Number({ minimum: 0, maximum: 1 })

/** The game's saved progress and settings. */
const hollowReaverSave = record({
  character: gameCharacter,
  bestKills: largeCount,
  wins: largeCount,
  runs: largeCount,
  sound: Type.Boolean(),
  musicMuted: Type.Boolean(),
  effectsMuted: Type.Boolean(),
  musicVolume: volume,
  effectsVolume: volume,
})
export type HollowReaverSave = Static<typeof hollowReaverSave>
export const validateHollowReaverSave = check(hollowReaverSave)

/** An older format, which browsers may still have stored. */
const legacyHollowReaverSave = record({
  ...hollowReaverSave.properties,
  bestKills: count,
  wins: count,
  runs: count,
  quality: oneOf(['auto', 'low']),
  reduced: Type.Boolean(),
})
export type LegacyHollowReaverSave = Static<typeof legacyHollowReaverSave>
export const validateLegacyHollowReaverSave = check(legacyHollowReaverSave)

const gameStartRequest = record({ character: gameCharacter, request_id: uuid })
export type GameStartRequest = Static<typeof gameStartRequest>

/** Messages from the game's frame to the page. */
const hollowReaverMessage = Type.Union([
  record({ type: oneOf(['rank-retry', 'rank-disable', 'storage-retry', 'storage-disable']) }),
  record({ type: Type.Literal('rank-start'), request: gameStartRequest }),
  record({ type: Type.Literal('rank-checkpoint'), run_id: uuid, request: gameCheckpointRequest }),
  record({ type: oneOf(['ready', 'game-started', 'restart']) }),
  record({ type: Type.Literal('save'), save: hollowReaverSave }),
  record({ type: Type.Literal('file'), name: Type.String() }),
  record({ type: Type.Literal('way-back'), free: Type.Boolean() }),
])
export type HollowReaverMessage = Static<typeof hollowReaverMessage>
export const validateHollowReaverMessage = check(hollowReaverMessage)

/** Messages to the game: its save and the site's theme. */
const hollowReaverHostMessage = Type.Union([
  record({ type: Type.Literal('theme'), theme: oneOf(['default', 'theme-alternative']) }),
  record({ type: Type.Literal('restore'), save: nullable(hollowReaverSave) }),
  record({ type: Type.Literal('storage-failed'), message: Type.String() }),
  record({ type: Type.Literal('storage-in-use') }),
  record({ type: Type.Literal('storage-recovered') }),
  record({ type: Type.Literal('storage-disabled') }),
  record({ type: Type.Literal('host-failed'), message: Type.String() }),
])
export type HollowReaverHostMessage = Static<typeof hollowReaverHostMessage>
export const validateHollowReaverHostMessage = check(hollowReaverHostMessage)

const hollowReaverHostMessageType = oneOf([
  'theme',
  'restore',
  'storage-failed',
  'storage-in-use',
  'storage-recovered',
  'storage-disabled',
  'host-failed',
])
export const isHollowReaverHostMessageType = check(hollowReaverHostMessageType)

/** Messages to the game about its ranked run. The game validates only the results. */
export type HollowReaverRankingMessage =
  | { type: 'rank-auth'; status: 'loading' | 'authenticated' | 'guest' | 'error' }
  | { type: 'rank-pending' | 'rank-disabled' }
  | { type: 'rank-started'; request_id: string; result: GameRun | null }
  | { type: 'rank-ack'; run_id: string; result: GameCheckpointResult }
  | { type: 'rank-failed'; message: string }

/** To the game: Android's back button was pressed while back navigation was blocked. */
export interface HollowReaverBackMessage {
  type: 'back'
}

/** To the game: an image or sound that it requested, or null if it failed to load. */
export interface HollowReaverFileMessage {
  type: 'file'
  name: string
  content: Blob | null
}
