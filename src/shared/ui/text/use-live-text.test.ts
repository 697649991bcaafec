/*
 * Drives the hook with fake timers and a plain EventTarget in place of `document`, so that both
 * minutes and page visibility are under the test's control.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useLiveText } from './use-live-text'

const page = Object.assign(new EventTarget(), { visibilityState: 'visible' })
const pass = (minutes: number) =>
  act(async () => void (await vi.advanceTimersByTimeAsync(minutes * 60_000)))

beforeEach(() => {
  // Half a minute before a full one: the first update is due after 30 seconds, not 60.
  vi.useFakeTimers({ now: Date.UTC(2027, 0, 1, 12, 0, 30) })
  vi.stubGlobal('document', page)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a text updates every minute, and when the page becomes visible again', async () => {
  const format = vi.fn(() => `12:${new Date().getUTCMinutes()}`)
  const { result, unmount } = await renderHook(useLiveText, format)
  await pass(0.5)
  expect(result()).toBe('12:1')

  page.visibilityState = 'hidden'
  await act(async () => void page.dispatchEvent(new Event('visibilitychange')))
  // Forgets the calls made so far, so that the check below only sees those made while hidden.
  format.mockClear()
  await pass(10)
  expect(format).not.toHaveBeenCalled()
  page.visibilityState = 'visible'
  await act(async () => void page.dispatchEvent(new Event('visibilitychange')))
  // 12:01 plus the ten hidden minutes, caught up at once.
  expect(result()).toBe('12:11')
  await unmount()
  // The last unsubscription has to clear the shared timer.
  expect(vi.getTimerCount()).toBe(0)
})
