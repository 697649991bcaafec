/*
 * Builds a valid year-in-review response for tests, which override single fields instead of
 * writing out the whole object.
 */
import type { YearInReviewResponse } from './year-in-review.contract'

/**
 * `as const` keeps the numbers as literal types, which the contract requires for each month.
 */
const months = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12] as const

/** A year in which nothing was watched, with the given differences. */
export function sampleReview(changes: Partial<YearInReviewResponse> = {}): YearInReviewResponse {
  // `map` returns an array of unknown length, hence the cast to the contract's tuple of twelve
  // below.
  const monthly = months.map((month) => ({
    month,
    watched_seconds: 0,
    episodes_completed: 0,
    distinct_anime: 0,
  }))
  // `changes` comes last and replaces whole fields: a given `monthly` has to contain all twelve
  // months.
  return {
    year: 2026,
    total_seconds: 0,
    episodes_completed: 0,
    anime_completed: 0,
    monthly: monthly as unknown as YearInReviewResponse['monthly'],
    top_anime: [],
    top_genres: [],
    top_studios: [],
    first_anime: null,
    last_anime: null,
    busiest_day: null,
    busiest_month: null,
    longest_streak_days: 0,
    weekday_distribution: [0, 0, 0, 0, 0, 0, 0],
    favorite_weekday: null,
    active_days_count: 0,
    avg_seconds_per_active_day: 0,
    viewer_percentile: null,
    archetype: 'CASUAL',
    ...changes,
  }
}
