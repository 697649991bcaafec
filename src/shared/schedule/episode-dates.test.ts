import { beforeAll, expect, test, vi } from 'vitest'
import {
  browserEpisodeRange,
  dateKeyInTimeZone,
  formatDayMonth,
  formatEpisodeDateKey,
  isViewersRange,
} from './episode-dates'

beforeAll(() => vi.stubEnv('TZ', 'Asia/Tokyo'))

test('the device’s own clock and the calendar of its zone tell the same days', () => {
  const russian = new Intl.DateTimeFormat('ru-RU', { day: 'numeric', month: 'long' })
  for (let month = 0; month < 12; month += 1) {
    // Late on the last day of the month before, by Greenwich.
    const instant = new Date(Date.UTC(2026, month, 0, 23))
    expect(formatDayMonth(instant, undefined)).toBe(russian.format(instant))
    expect(formatDayMonth(instant, 'Asia/Tokyo')).toBe(russian.format(instant))
    const key = dateKeyInTimeZone(undefined)(instant)
    expect(key).toBe(`2026-${String(month + 1).padStart(2, '0')}-01`)
    expect(dateKeyInTimeZone('Asia/Tokyo')(instant)).toBe(key)
  }
  expect(formatEpisodeDateKey('2026-05-09')).toBe('Май 9, 2026')
})

test('a page’s days are the viewer’s own only while both begin with the same midnight', () => {
  const now = new Date('2026-01-05T10:00:00Z')
  const range = browserEpisodeRange(now)
  expect(isViewersRange(range, now)).toBe(true)
  expect(isViewersRange(range, new Date('2026-01-05T15:00:00Z'))).toBe(false)
  vi.stubEnv('TZ', 'Europe/Moscow')
  expect(isViewersRange(range, now)).toBe(false)
})
