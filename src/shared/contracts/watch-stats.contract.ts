/*
 * Describes a user's watch statistics and validates them at run time. The types are derived from
 * the schemas, so a changed field changes both.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { ProgressionResponse } from './progression.contract'
import { count, date, positiveInteger, record } from './schemas'

/**
 * The history needs exactly 30 of these: 29 or 31 fail.
 */
export const WatchStatsDay = record({ day: date, seconds: count })
export type WatchStatsDay = Static<typeof WatchStatsDay>

/** A user's total and recent watch statistics. */
export const WatchStats = record({
  total_seconds: count,
  weekly_seconds: count,
  weekly_window_days: positiveInteger,
  episodes_watched: count,
  anime_completed: count,
  progression: ProgressionResponse,
  daily_history: Type.Array(WatchStatsDay, { minItems: 30, maxItems: 30 }),
})
export type WatchStats = Static<typeof WatchStats>

export const isWatchStats = check(WatchStats)
