/*
 * Checks the upward shift of a toast among obstacles given as plain boxes, without a DOM.
 */
import { expect, test } from 'vitest'
import { offsetAbove } from './toast-position'

const box = (left: number, top: number, width: number, height: number) => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
})
const toast = box(1000, 800, 400, 80)
const roundButton = box(1350, 830, 56, 56)
const panel = box(1000, 300, 400, 520)

// The toast's bottom is at 880. The button's top, 830, less the gap of 12 gives 818, so the toast
// rises by 62.
test.each([
  ['nothing', [], 0],
  ['an element beside it', [box(0, 700, 900, 200)], 0],
  ['a button', [roundButton], 880 - 818],
  ['a panel and a button below it', [panel, roundButton], 880 - 288],
  ['a panel that leaves no room above it', [box(1000, 60, 400, 800)], null],
])('a toast avoids %s', (_name, obstacles, offset) => {
  expect(offsetAbove(toast, obstacles, 0)).toBe(offset)
})
