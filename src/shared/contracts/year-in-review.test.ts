import { expect, test } from 'vitest'
import { isYearInReviewResponse } from './year-in-review.contract'
import { sampleReview } from './year-in-review-sample'

const anime = {
  anime_id: 1,
  title: null,
  image_url: '',
  watched_seconds: 0,
  episodes_completed: 0,
}
const bucket = { name: 'Драма', watched_seconds: 1 }
const [january, february, ...rest] = sampleReview().monthly
const busiest = (day: string) => ({ busiest_day: { day, seconds: 60 } })

test.each<[string, boolean, object]>([
  ['a year without anything', true, {}],
  ['the last year that counts', true, { year: 9998 }],
  ['a year beyond', false, { year: 9999 }],
  ['months that add up to more than the year', true, { busiest_month: 12 }],
  ['eleven months', false, { monthly: [january, february, ...rest.slice(0, -1)] }],
  ['thirteen months', false, { monthly: [january, february, ...rest, january] }],
  ['February before January', false, { monthly: [february, january, ...rest] }],
  ['six days of the week', false, { weekday_distribution: [0, 0, 0, 0, 0, 0] }],
  ['half a second', false, { weekday_distribution: [1.5, 0, 0, 0, 0, 0, 0] }],
  ['nearly everybody left behind', true, { viewer_percentile: 99.99 }],
  ['everybody left behind', false, { viewer_percentile: 100 }],
  ['an eighth day of the week', false, { favorite_weekday: 7 }],
  ['an archetype in small letters', false, { archetype: 'casual' }],
  ['one title ten times', true, { top_anime: Array(10).fill(anime) }],
  ['eleven titles', false, { top_anime: Array(11).fill(anime) }],
  ['a title without letters', false, { first_anime: { ...anime, title: '' } }],
  ['six genres', false, { top_genres: Array(6).fill(bucket) }],
  ['a studio without a name', false, { top_studios: [{ ...bucket, name: '' }] }],
  ['a leap day', true, busiest('2024-02-29')],
  ['a leap day of a common year', false, busiest('2025-02-29')],
  ['a day with its hour', false, busiest('2025-02-28T10:00:00Z')],
  ['a field left out', false, { busiest_day: undefined }],
  ['a field too many', false, { shared: true }],
])('%s', (_what, passes, changes) => {
  const reply = JSON.parse(JSON.stringify({ ...sampleReview(), ...changes }))
  expect(isYearInReviewResponse(reply)).toBe(passes)
})
