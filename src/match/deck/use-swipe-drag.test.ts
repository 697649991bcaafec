/*
 * Pins the limits of a swipe: at least 125 pixels sideways, and farther sideways than up or down.
 */
import { expect, test } from 'vitest'
import { swipeDirectionOf } from './use-swipe-drag'

test.each([
  [{ x: 124, y: 0 }, null],
  [{ x: 125, y: 124 }, 'right'],
  [{ x: -125, y: 3 }, 'left'],
  [{ x: 200, y: -200 }, null],
])('a drag of %j is a swipe: %s', (offset, swipe) => expect(swipeDirectionOf(offset)).toBe(swipe))
