/*
 * Checks which slides a review produces, and in which order, by comparing their keys as one
 * string. The sample review stands for a year with almost no data, and each case overrides some of
 * its fields.
 */
import { expect, test } from 'vitest'
import { sampleReview } from '@/shared/contracts/year-in-review-sample'
import { buildWrappedSlides } from './build-wrapped-slides'

/**
 * Joined into one string, so that a wrong order fails just like a missing slide.
 */
const keysOf = (changes: Parameters<typeof sampleReview>[0]) =>
  buildWrappedSlides(sampleReview(changes), 'mika')
    .map(({ key }) => key)
    .join(' ')

test('slides without data are left out', () => {
  const anime = {
    anime_id: 1,
    title: null,
    image_url: null,
    watched_seconds: 1800,
    episodes_completed: 0,
  }
  expect(keysOf({ total_seconds: 1800 })).toBe('intro hours monthly archetype share')
  // Each field has the least that counts as data: one active weekday, one list entry, a percentile
  // of 0. `last_anime` alone is enough for the first-last slide.
  expect(
    keysOf({
      anime_completed: 1,
      weekday_distribution: [0, 0, 0, 0, 0, 0, 1],
      active_days_count: 1,
      top_genres: [{ name: 'Драма', watched_seconds: 1 }],
      top_studios: [{ name: 'Полдень', watched_seconds: 1 }],
      top_anime: [anime],
      last_anime: anime,
      busiest_day: { day: '2026-01-03', seconds: 45 },
      viewer_percentile: 0,
    }),
  ).toBe(
    'intro hours episodes monthly weekday pace genres studios top-anime first-last busiest-day percentile archetype share',
  )
})
