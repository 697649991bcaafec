/*
 * Steps the hook through growing, emptied and refilled lists, with animation frames that run only
 * when the test asks.
 */
import { act } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useIncrementalRendering } from './use-incremental-rendering'

afterEach(() => vi.unstubAllGlobals())

test('the first items render at once, further ones frame by frame', async () => {
  const frames = new Map<number, () => void>()
  let last = 0
  // `set` returns the map, which is truthy, so `&&` passes on the new frame's number.
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => frames.set(++last, draw) && last)
  vi.stubGlobal('cancelAnimationFrame', (frame: number) => frames.delete(frame))
  const nextFrame = () => act(async () => [...frames.values()].at(-1)?.())

  const list = await renderHook<number, number>((length) => useIncrementalRendering(length, 24), 0)
  await list.rerender(24)
  expect(list.result()).toBe(24)
  await list.rerender(30)
  expect(list.result()).toBe(24)
  await nextFrame()
  // 24 + 4 = 28; the next step would be 32 and is capped at the length, 30.
  expect(list.result()).toBe(28)
  await nextFrame()
  expect(list.result()).toBe(30)

  // The refilled list fits into the first batch, so its 5 items need no frame.
  await list.rerender(0)
  await list.rerender(5)
  expect(list.result()).toBe(5)
  await list.unmount()
})
