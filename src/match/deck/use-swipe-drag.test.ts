import { expect, test } from 'vitest'
import { swipeDirectionOf } from './use-swipe-drag'

test.each([
  [{ x: 124, y: 0 }, null],
  [{ x: 125, y: 124 }, 'right'],
  [{ x: -125, y: 3 }, 'left'],
  [{ x: 200, y: -200 }, null],
])('a pointer that came %j says %s', (travel, swipe) =>
  expect(swipeDirectionOf(travel)).toBe(swipe),
)
