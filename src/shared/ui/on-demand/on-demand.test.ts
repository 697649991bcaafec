/*
 * Tests how `useLoaded` picks up a module that arrives outside its own render, using hand-written
 * `code` objects whose `current` reads a local variable that the test changes.
 */
import { act, useLayoutEffect } from 'react'
import { expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useLoaded } from './on-demand'

test('a module that loads between the render and its effects is rendered', async () => {
  let module: string | undefined
  const code = { current: () => module, load: async () => 'dialog', loadWhenIdle() {} }
  const { result, unmount } = await renderHook(() => {
    // Layout effects run after the render has read `current()` as undefined, but before the
    // passive effect that calls `load`. Only the rerender after `load` resolves can reveal the
    // module.
    useLayoutEffect(() => {
      module = 'dialog'
    })
    return useLoaded(code, true)
  }, undefined)
  expect(result()).toBe('dialog')
  await unmount()
})

test('a module that failed to load is loaded when the viewer returns from the back/forward cache', async () => {
  const page = new EventTarget()
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  let module: string | undefined
  let load = async (): Promise<string> => {
    throw new Error('Left')
  }
  // The wrapper looks `load` up at each call, so the replacement assigned below serves the second
  // attempt.
  const code = { current: () => module, load: () => load(), loadWhenIdle() {} }
  const { result, unmount } = await renderHook(() => useLoaded(code, true), undefined)
  expect(result()).toBe(undefined)
  load = async () => {
    module = 'channel'
    return module
  }
  await act(async () => page.dispatchEvent(new Event('pageshow')))
  expect(result()).toBe('channel')
  await unmount()
  vi.unstubAllGlobals()
})
