/*
 * Checks that the formatters agree with Intl whether the time zone is given or left to the device,
 * and when a range counts as the viewer's own.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import {
  browserEpisodeRange,
  dateKeyInTimeZone,
  formatDayMonth,
  formatEpisodeDateKey,
  isViewersRange,
} from './episode-dates'

// Tokyo is nine hours ahead of UTC, so mixing up the two zones changes the day.
beforeAll(() => vi.stubEnv('TZ', 'Asia/Tokyo'))

test('dates are the same with and without an explicit time zone', () => {
  const russian = new Intl.DateTimeFormat('ru-RU', { day: 'numeric', month: 'long' })
  // For month 0 the instant is December 31, 23:00 UTC, which is January 1, 08:00 in Tokyo.
  for (let month = 0; month < 12; month += 1) {
    // In UTC this is still the last day of the previous month.
    const instant = new Date(Date.UTC(2026, month, 0, 23))
    expect(formatDayMonth(instant, undefined)).toBe(russian.format(instant))
    expect(formatDayMonth(instant, 'Asia/Tokyo')).toBe(russian.format(instant))
    const key = dateKeyInTimeZone(undefined)(instant)
    expect(key).toBe(`2026-${String(month + 1).padStart(2, '0')}-01`)
    expect(dateKeyInTimeZone('Asia/Tokyo')(instant)).toBe(key)
  }
  expect(formatEpisodeDateKey('2026-05-09')).toBe('Май 9, 2026')
})

// In Tokyo 10:00 UTC is 19:00, and 15:00 UTC is already midnight on January 6. In Moscow it is
// still January 5, but the day starts at another instant.
test('a range is local only until midnight and in the same time zone', () => {
  const now = new Date('2026-01-05T10:00:00Z')
  const range = browserEpisodeRange(now)
  expect(isViewersRange(range, now)).toBe(true)
  expect(isViewersRange(range, new Date('2026-01-05T15:00:00Z'))).toBe(false)
  vi.stubEnv('TZ', 'Europe/Moscow')
  expect(isViewersRange(range, now)).toBe(false)
})
