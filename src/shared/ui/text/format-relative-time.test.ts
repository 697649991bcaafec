/*
 * Checks the Russian wording of relative times against a frozen clock, and that
 * formatPositiveCount gives empty text for zero and negative counts.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { formatPositiveCount } from './format-number'
import { formatSocialRelativeTime } from './format-relative-time'

afterEach(() => vi.useRealTimers())

test('relative time is formatted in the largest whole unit', () => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  const ago = (seconds: number) => formatSocialRelativeTime(Date.now() - seconds * 1000)
  // 172,799 seconds is one short of two days and still gives 1, because the quotient is truncated,
  // not rounded.
  expect([59, 61, 3599, 86_399, 86_400, 172_799, -10_800].map(ago)).toEqual([
    '59 сек. назад',
    '1 мин. назад',
    '59 мин. назад',
    '23 ч назад',
    '1 дн. назад',
    '1 дн. назад',
    'через 3 ч',
  ])
  expect(() => formatSocialRelativeTime('')).toThrow('Invalid social event timestamp')
  expect([12, 0, -3].map(formatPositiveCount)).toEqual(['12', '', ''])
})
