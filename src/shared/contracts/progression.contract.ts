/*
 * Describes a user's level and rank, the rewards that change them, and the state of the daily
 * reward. One progression schema is reused in the reward, where it appears twice, and in the
 * overall state. A daily claim then combines that state with the reward, so its guard checks the
 * whole tree at once.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import {
  count,
  date,
  dateTime,
  largeCount,
  largePositiveInteger,
  nullable,
  oneOf,
  positiveInteger,
  record,
  uuid,
} from './schemas'
import { progressionConfig, type RankCode } from './tables/progression'

/**
 * The codes go into a regular expression unescaped, so a code must not contain characters with a
 * special meaning there.
 */
const leagues = progressionConfig.leagues.map((league) => league.code).join('|')

/**
 * The group in the `rank` pattern makes the anchors and the suffix apply to every league. With
 * codes `a` and `b` the pattern is `^(?:a|b)_[1-4]$`, which accepts `b_4` and refuses `b_5` and
 * `a`. `Type.Unsafe` only asserts `RankCode`, so that type must be kept in step with the pattern
 * by hand.
 */
export const ProgressionResponse = record({
  total_xp: largeCount,
  level: positiveInteger,
  level_xp: largeCount,
  level_requirement: largePositiveInteger,
  icon_level: Type.Integer({ minimum: 1, maximum: progressionConfig.lastIconLevel }),
  rank: Type.Unsafe<RankCode>({ type: 'string', pattern: `^(?:${leagues})_[1-4]$` }),
})
export type ProgressionResponse = Static<typeof ProgressionResponse>

/** An experience reward, with the progression before and after it. */
export const ExperienceRewardResponse = record({
  id: uuid,
  kind: oneOf(['episode', 'daily_login']),
  amount: largePositiveInteger,
  streak: nullable(positiveInteger),
  previous: ProgressionResponse,
  progression: ProgressionResponse,
})
/**
 * `streak` is nullable for both kinds. Unlike the history items, the schema does not link it to
 * `kind`, so code must handle null even for a daily login.
 */
export type ExperienceRewardResponse = Static<typeof ExperienceRewardResponse>

/**
 * `streak` may be 0, but both rewards are at least 1.
 */
export const DailyRewardStateResponse = record({
  calendar_day: date,
  next_reset_at: dateTime,
  claimed: Type.Boolean(),
  streak: count,
  max_streak: count,
  today_reward: positiveInteger,
  next_reward: positiveInteger,
})
export type DailyRewardStateResponse = Static<typeof DailyRewardStateResponse>

export const ProgressionStateResponse = record({
  server_time: dateTime,
  progression: ProgressionResponse,
  daily: DailyRewardStateResponse,
})
export type ProgressionStateResponse = Static<typeof ProgressionStateResponse>

export const DailyClaimResponse = record({
  state: ProgressionStateResponse,
  reward: ExperienceRewardResponse,
})
export type DailyClaimResponse = Static<typeof DailyClaimResponse>

/** `claimed` is false if another tab or device has already shown the reward. */
export const RewardAcknowledgeResponse = record({ claimed: Type.Boolean() })
export type RewardAcknowledgeResponse = Static<typeof RewardAcknowledgeResponse>

export const isDailyClaim = check(DailyClaimResponse)
export const isRewardAcknowledgement = check(RewardAcknowledgeResponse)
