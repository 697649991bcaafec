/*
 * Defines saved playback positions, the watch history made of them, and the requests to save or
 * remove them. One position schema serves both the response and the save request, so a limit
 * changed there applies in both directions. The provider and source id come from the player
 * catalog.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { PlayerProvider, PlayerSourceId } from './player-catalog.contract'
import { dateTime, nullable, record, uuid } from './schemas'

/**
 * Labels are strings, so numbering needn't be numeric. `PlayerSelection` in the catalog has no
 * upper length, so a label of 65 characters passes there but not here.
 */
const EpisodeLabel = Type.String({ minLength: 1, maxLength: 64 })

/** A position in one episode of one release. */
export const PlaybackPosition = record({
  source_id: PlayerSourceId,
  season_number: EpisodeLabel,
  episode_number: EpisodeLabel,
  current_time_seconds: Type.Number({ minimum: 0, maximum: 86_400 }),
  is_finished: Type.Boolean(),
  duration_seconds: nullable(Type.Number({ exclusiveMinimum: 0 })),
})
/**
 * The time may be 0 to 86400 seconds, a full day, with both ends included. A known duration must
 * be above 0, and an unknown one is null. The two aren't compared: a time of 1500 with a duration
 * of 1400 passes.
 */
export type PlaybackPosition = Static<typeof PlaybackPosition>

export const PlaybackPositionResponse = record({
  provider: PlayerProvider,
  revision: Type.String(),
  position: PlaybackPosition,
  updated_at: dateTime,
})
export type PlaybackPositionResponse = Static<typeof PlaybackPositionResponse>

export const PlaybackHistoryItem = record({
  anime: AnimeResponse,
  playback: PlaybackPositionResponse,
})
export type PlaybackHistoryItem = Static<typeof PlaybackHistoryItem>

export const PlaybackHistoryRemoval = record({
  user_id: uuid,
  provider: PlayerProvider,
  revision: uuid,
})
export type PlaybackHistoryRemoval = Static<typeof PlaybackHistoryRemoval>

/**
 * `revision` may be null but can't be left out, whereas a removal needs a UUID there.
 */
export const PlaybackPositionSaveRequest = record({
  user_id: uuid,
  source_token: Type.String({ minLength: 1 }),
  revision: nullable(uuid),
  update_id: uuid,
  position: PlaybackPosition,
})
export type PlaybackPositionSaveRequest = Static<typeof PlaybackPositionSaveRequest>

export const validatePlaybackHistory = check(Type.Array(PlaybackHistoryItem))
export const validatePlaybackHistoryRemoval = check(PlaybackHistoryRemoval)
export const validatePlaybackPosition = check(PlaybackPositionResponse)
export const validatePlaybackPositions = check(Type.Array(PlaybackPositionResponse))
export const validatePlaybackPositionSave = check(PlaybackPositionSaveRequest)
