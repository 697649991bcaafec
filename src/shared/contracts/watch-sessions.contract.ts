/*
 * Describes the data exchanged while a viewer watches an episode. A start request is answered with
 * a session id and a heartbeat interval, then numbered reports carry the player's position under
 * that id, and each result tells how much time was counted. Every schema also yields a type of the
 * same name, so that the two can't drift apart, and the validators at the end check values at run
 * time.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { PlayerPlaybackRate, PlayerProvider, PlayerSourceId } from './player-catalog.contract'
import { ExperienceRewardResponse } from './progression.contract'
import {
  count,
  largePositiveInteger,
  nullable,
  oneOf,
  positiveInteger,
  record,
  uuid,
} from './schemas'

/** The playback position and rate. */
const Playback = {
  current_time_seconds: Type.Number({ minimum: 0, maximum: 86_400 }),
  duration_seconds: Type.Number({ exclusiveMinimum: 0, maximum: 86_400 }),
  playback_rate: PlayerPlaybackRate,
}

/**
 * The playback fields are spread into the record itself, not nested. The position may be 0, but
 * the duration must be greater.
 */
export const WatchSessionStartRequest = record({
  user_id: uuid,
  anime_id: positiveInteger,
  /** Numbered over the whole title, without seasons. */
  episode_number: positiveInteger,
  provider: PlayerProvider,
  source_id: PlayerSourceId,
  ...Playback,
})
export type WatchSessionStartRequest = Static<typeof WatchSessionStartRequest>

export const WatchSession = record({
  session_id: uuid,
  heartbeat_interval_seconds: positiveInteger,
})
export type WatchSession = Static<typeof WatchSession>

/**
 * The event doesn't determine `is_playing`. The two fields are validated independently.
 */
export const WatchProgressEvent = oneOf([
  'heartbeat',
  'play',
  'pause',
  'seek',
  'resync',
  'rate_change',
  'end',
])
export type WatchProgressEvent = Static<typeof WatchProgressEvent>

export const WatchProgressReport = record({
  session_id: uuid,
  /** The number of the report within its session. A retry has the same number. */
  sequence: largePositiveInteger,
  ...Playback,
  event: WatchProgressEvent,
  is_playing: Type.Boolean(),
})
export type WatchProgressReport = Static<typeof WatchProgressReport>

/**
 * `experience_reward` is null when a report brings no reward.
 */
export const WatchProgressResult = record({
  accepted_seconds: count,
  total_watched_seconds: count,
  is_completed: Type.Boolean(),
  just_completed: Type.Boolean(),
  experience_reward: nullable(ExperienceRewardResponse),
})
export type WatchProgressResult = Static<typeof WatchProgressResult>

export const validateWatchSessionStart = check(WatchSessionStartRequest)
export const validateWatchSession = check(WatchSession)
export const validateWatchProgressReport = check(WatchProgressReport)
export const validateWatchProgressResult = check(WatchProgressResult)
