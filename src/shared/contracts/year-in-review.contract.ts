/*
 * Describes the response with a user's statistics for a year and validates it at run time. Small
 * records for months, titles, genres and studios are combined into one response, whose limits on
 * length and range are part of the schema. The static types are derived from the same schemas.
 * Fields are checked one by one, so totals that contradict each other still pass.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, date, nullable, oneOf, positiveInteger, record } from './schemas'

/**
 * Rejects empty strings. Where a text may be missing, it is wrapped in `nullable`, and null is the
 * only way to say so.
 */
const text = Type.String({ minLength: 1 })

/**
 * The names are case-sensitive: `casual` is rejected.
 */
export const WrappedArchetype = oneOf([
  'COMPLETIONIST',
  'MARATHONER',
  'EXPLORER',
  'DEVOTEE',
  'STEADY',
  'CASUAL',
])
export type WrappedArchetype = Static<typeof WrappedArchetype>

/**
 * The type parameter keeps the exact number, so `monthRecord(2)` accepts only `month: 2`. Twelve
 * of these in a tuple fix both the number of months and their order: February in the first place
 * fails. A month without activity must still be there, with zeros.
 */
const monthRecord = <const Month extends number>(month: Month) =>
  record({
    month: Type.Literal(month),
    watched_seconds: count,
    episodes_completed: count,
    distinct_anime: count,
  })

/**
 * Used for the top list and for the first and last titles. A missing title is null, never an empty
 * string, whereas `image_url` may be either.
 */
export const YearInReviewAnimeResponse = record({
  anime_id: positiveInteger,
  title: nullable(text),
  image_url: nullable(Type.String()),
  watched_seconds: count,
  episodes_completed: count,
})
export type YearInReviewAnimeResponse = Static<typeof YearInReviewAnimeResponse>

/** A genre or a studio. */
export const YearInReviewBucketResponse = record({ name: text, watched_seconds: count })
export type YearInReviewBucketResponse = Static<typeof YearInReviewBucketResponse>

/**
 * `day` is a calendar date without a time. February 29 is accepted only in leap years.
 */
const YearInReviewBusiestDayResponse = record({ day: date, seconds: count })
export type YearInReviewBusiestDayResponse = Static<typeof YearInReviewBusiestDayResponse>

/** A user's statistics for one calendar year. The server sorts the lists. */
export const YearInReviewResponse = record({
  year: Type.Integer({ minimum: 1, maximum: 9998 }),
  total_seconds: count,
  episodes_completed: count,
  anime_completed: count,
  monthly: Type.Tuple([
    monthRecord(1),
    monthRecord(2),
    monthRecord(3),
    monthRecord(4),
    monthRecord(5),
    monthRecord(6),
    monthRecord(7),
    monthRecord(8),
    monthRecord(9),
    monthRecord(10),
    monthRecord(11),
    monthRecord(12),
  ]),
  top_anime: Type.Array(YearInReviewAnimeResponse, { maxItems: 10 }),
  top_genres: Type.Array(YearInReviewBucketResponse, { maxItems: 5 }),
  top_studios: Type.Array(YearInReviewBucketResponse, { maxItems: 5 }),
  first_anime: nullable(YearInReviewAnimeResponse),
  last_anime: nullable(YearInReviewAnimeResponse),
  busiest_day: nullable(YearInReviewBusiestDayResponse),
  busiest_month: nullable(Type.Integer({ minimum: 1, maximum: 12 })),
  longest_streak_days: count,
  /** Seconds by day of the week, starting with Monday. */
  weekday_distribution: Type.Array(count, { minItems: 7, maxItems: 7 }),
  /** An index in `weekday_distribution`. */
  favorite_weekday: nullable(Type.Integer({ minimum: 0, maximum: 6 })),
  active_days_count: count,
  avg_seconds_per_active_day: count,
  /** The percentage of users who watched less. */
  viewer_percentile: nullable(Type.Number({ minimum: 0, exclusiveMaximum: 100 })),
  archetype: WrappedArchetype,
})
export type YearInReviewResponse = Static<typeof YearInReviewResponse>

export const isYearInReviewResponse = check(YearInReviewResponse)
