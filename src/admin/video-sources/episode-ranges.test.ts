/*
 * Pins the text for rising, falling, repeated, zero-padded and non-numeric episode names.
 */
import { expect, test } from 'vitest'
import { formatEpisodeRanges } from './episode-ranges'

test.each([
  ['1 2 3 5', '1–3, 5'],
  ['3 2 1', '3, 2, 1'],
  ['1 1 2', '1, 1–2'],
  ['01 02', '01, 02'],
  ['0 1', '0–1'],
  ['7 8 x 9', '7–8, x, 9'],
])('the episodes %s are shown as %s', (episodes, text) => {
  expect(formatEpisodeRanges(episodes.split(' '))).toBe(text)
})
