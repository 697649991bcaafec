/*
 * Checks the limits of the year-in-review contract. Each row spreads its changes over a valid
 * empty year and says whether the result must pass, often with a pair of values on both sides of a
 * limit, such as ten and eleven titles.
 */
import { expect, test } from 'vitest'
import { isYearInReviewResponse } from './year-in-review.contract'
import { sampleReview } from './year-in-review-sample'

/**
 * Valid despite the null title and the empty image address, as the row with ten titles shows.
 */
const anime = {
  anime_id: 1,
  title: null,
  image_url: '',
  watched_seconds: 0,
  episodes_completed: 0,
}
const bucket = { name: 'Драма', watched_seconds: 1 }
/**
 * Split up so that rows can rebuild the list in a wrong way. `rest` has ten months: without its
 * last one, eleven remain in total, and a second January makes thirteen.
 */
const [january, february, ...rest] = sampleReview().monthly
const busiest = (day: string) => ({ busiest_day: { day, seconds: 60 } })

// The row with inconsistent totals names December as the busiest month of a year without any
// watching. It passes, because fields aren't compared with each other.
test.each<[string, boolean, object]>([
  ['an empty year', true, {}],
  ['the last valid year', true, { year: 9998 }],
  ['a later year', false, { year: 9999 }],
  ['inconsistent totals', true, { busiest_month: 12 }],
  ['eleven months', false, { monthly: [january, february, ...rest.slice(0, -1)] }],
  ['thirteen months', false, { monthly: [january, february, ...rest, january] }],
  ['February before January', false, { monthly: [february, january, ...rest] }],
  ['six days of the week', false, { weekday_distribution: [0, 0, 0, 0, 0, 0] }],
  ['half a second', false, { weekday_distribution: [1.5, 0, 0, 0, 0, 0, 0] }],
  ['the highest valid percentile', true, { viewer_percentile: 99.99 }],
  ['a percentile of 100', false, { viewer_percentile: 100 }],
  ['an eighth day of the week', false, { favorite_weekday: 7 }],
  ['a lower-case archetype', false, { archetype: 'casual' }],
  ['ten titles', true, { top_anime: Array(10).fill(anime) }],
  ['eleven titles', false, { top_anime: Array(11).fill(anime) }],
  ['an empty title', false, { first_anime: { ...anime, title: '' } }],
  ['six genres', false, { top_genres: Array(6).fill(bucket) }],
  ['a studio without a name', false, { top_studios: [{ ...bucket, name: '' }] }],
  ['a leap day', true, busiest('2024-02-29')],
  ['February 29 of a common year', false, busiest('2025-02-29')],
  ['a date with a time', false, busiest('2025-02-28T10:00:00Z')],
  ['a missing field', false, { busiest_day: undefined }],
  ['an additional field', false, { shared: true }],
])('%s', (_name, passes, changes) => {
  // The JSON round trip gives the validator what a real response would contain. It also drops keys
  // that are undefined, so that `busiest_day` is really missing in its row.
  const response = JSON.parse(JSON.stringify({ ...sampleReview(), ...changes }))
  expect(isYearInReviewResponse(response)).toBe(passes)
})
