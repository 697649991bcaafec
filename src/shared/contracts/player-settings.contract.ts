/*
 * Defines the player's sound and playback preferences, with guards that check a value of unknown
 * origin before it is used as settings.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { record } from './schemas'

/** Stored in the browser. */
export const PlayerAudioSettings = record({
  volume: Type.Number({ minimum: 0, maximum: 1 }),
  muted: Type.Boolean(),
})
export type PlayerAudioSettings = Static<typeof PlayerAudioSettings>

/** Stored in the browser. */
export const PlayerSettings = record({
  op: Type.Boolean(),
  ed: Type.Boolean(),
  filler: Type.Boolean(),
  autoNext: Type.Boolean(),
})
export type PlayerSettings = Static<typeof PlayerSettings>

/**
 * Volume is a fraction, so 0.5 passes and 50 doesn't.
 */
export const isPlayerAudioSettings = check(PlayerAudioSettings)
export const isPlayerSettings = check(PlayerSettings)
