/*
 * Checks the rounding, units and plural forms of the review's figures at their limits, then the
 * highlighting of chart bars.
 */
import { expect, test } from 'vitest'
import { sampleReview } from '@/shared/contracts/year-in-review-sample'
import {
  formatDailyDuration,
  formatDays,
  formatHoursInWords,
  formatReviewDay,
  monthlyPoints,
  topPercent,
  weekdayPoints,
} from './review-formats'

const hours = (count: number) => count * 3600

// The formatters run while this table is being built, so each row holds a finished result, which
// also serves as the test's name. Pairs such as 59 and 60 or 3599 and 3600 sit on both sides of a
// change of unit.
test.each([
  [formatHoursInWords(3599), '0 часов'],
  [formatHoursInWords(hours(21)), '21 час'],
  [formatHoursInWords(hours(1022)), '1\u00a0022 часа'],
  [formatHoursInWords(hours(12)), '12 часов'],
  [formatDays(1800), '0'],
  [formatDays(hours(412)), '17,2'],
  [formatDailyDuration(59), '59 с'],
  [formatDailyDuration(60), '1 мин'],
  // 1.15 is rounded up, although its binary value is slightly lower.
  [formatDailyDuration(69), '1,2 мин'],
  [formatDailyDuration(3599), '60 мин'],
  [formatDailyDuration(3600), '1 ч'],
  [formatDailyDuration(5400), '1,5 ч'],
  [formatReviewDay('2024-01-01'), '1 января'],
  [topPercent(0), 100],
  [topPercent(87.3), 13],
  [topPercent(99.9), 1],
])('%s', (figure, text) => expect(figure).toBe(text))

test('the busiest month and the favourite day are highlighted, if there are any', () => {
  const marked = (points: { label: string; highlighted: boolean }[]) =>
    points.filter(({ highlighted }) => highlighted).map(({ label }) => label)
  // Months count from 1 and weekdays from 0, so 8 is August and 0 is Monday.
  const review = sampleReview({ busiest_month: 8, favorite_weekday: 0 })
  expect(marked(monthlyPoints(review))).toEqual(['Авг'])
  expect(marked(weekdayPoints(review))).toEqual(['Пн'])
  expect(marked([...monthlyPoints(sampleReview()), ...weekdayPoints(sampleReview())])).toEqual([])
})
