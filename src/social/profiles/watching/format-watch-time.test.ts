/*
 * Checks rounding at the minute and hour boundaries, and the Russian date texts.
 */
import { expect, test } from 'vitest'
import { formatLongDay, formatShortDay, formatWatchTime } from './format-watch-time'

// 3599 seconds round to 60 minutes, which must carry over into an hour.
test.each([
  [0, '0 мин'],
  [29, '0 мин'],
  [30, '1 мин'],
  [3599, '1 ч'],
  [3600, '1 ч'],
  [5400, '1 ч 30 мин'],
])('%i seconds are %s', (seconds, text) => expect(formatWatchTime(seconds)).toBe(text))

test('dates don’t shift with the time zone', () => {
  expect(formatLongDay('2025-03-01')).toBe('сб, 1 марта')
  expect(formatShortDay('2025-03-01')).toBe('1 мар.')
})
