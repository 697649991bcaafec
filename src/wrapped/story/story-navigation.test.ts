/*
 * Covers the rules for moving through the story without drawing it. Swipes and taps are tested as
 * plain functions of numbers, and the slide index as a hook whose slide count changes between
 * renders.
 */
import { act } from 'react'
import { expect, test } from 'vitest'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { swipeAction, tapAction } from './use-story-gestures'
import { useStoryIndex } from './use-story-index'

// The rows sit around the limits. A move of exactly 50 sideways is too short, and an even diagonal
// of 60 by 60 has no direction. 120 left and 100 down passes the limit for closing, but the
// sideways part is longer, so it turns the slide.
test.each([
  [30, 100, 'close'],
  [0, 80, null],
  [0, -120, null],
  [-60, 20, 'next'],
  [60, -20, 'previous'],
  [-50, 0, null],
  [-60, 60, null],
  [-120, 100, 'next'],
])('a swipe of %i to the right and %i down: %s', (x, y, move) => {
  expect(swipeAction(x, y)).toBe(move)
})

test('a tap on the left third goes back', () => {
  // 0.35 itself already belongs to the forward zone.
  expect([0, 0.34, 0.35, 1].map(tapAction)).toEqual(['previous', 'previous', 'next', 'next'])
})

test('the slide index stays in range', async () => {
  const { result, rerender } = await renderHook<number, ReturnType<typeof useStoryIndex>>(
    useStoryIndex,
    3,
  )
  const turned = async (...ways: ('goNext' | 'goPrev')[]) => {
    // All calls run in one `act`, so they may come before the next render. Three steps add up
    // because the hook updates from the previous index and not from the rendered one.
    await act(async () => ways.forEach((way) => void result()[way]()))
    return result().index
  }
  expect(await turned('goPrev')).toBe(0)
  expect(await turned('goNext', 'goNext', 'goNext')).toBe(2)
  // The stored index is still 2 but now reads as 1. The next step back has to give 0, which works
  // because `goPrev` brings the index into range before it subtracts.
  await rerender(2)
  expect(result().index).toBe(1)
  expect(await turned('goPrev')).toBe(0)
  await expect(renderHook(useStoryIndex, 0)).rejects.toThrow('at least one slide')
})
