/*
 * Checks the duration format at its edges: invalid, negative and fractional input, and both sides
 * of one hour.
 */
import { expect, test } from 'vitest'
import { formatDuration } from './format-duration'

test.each([
  [Number.NaN, '00:00'],
  [-5, '00:00'],
  [59.9, '00:59'],
  [3599, '59:59'],
  [3600, '01:00:00'],
  [360_000, '100:00:00'],
])('%s s reads %s', (seconds, text) => expect(formatDuration(seconds)).toBe(text))
