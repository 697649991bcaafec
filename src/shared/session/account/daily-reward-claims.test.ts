/*
 * Tests the claim schedule with fake timers and replaced browser globals. Each test starts the
 * claims, moves the time or dispatches events, and counts the calls of the mocks. The function
 * that ends the claims is kept in `stop`, so that `afterEach` can remove their listeners from the
 * document that the tests share.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startDailyClaims } from './daily-reward-claims'

vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

const minute = 60_000
const claim = vi.fn()
const handleReward = vi.fn()
const fakeDocument = Object.assign(new EventTarget(), { visibilityState: 'visible' })
let stop = () => {}

/** The server's clock differs from the device's, and the reward resets in ten minutes. */
const response = {
  reward: {},
  state: { server_time: '2020-01-01T23:50:00Z', daily: { next_reset_at: '2020-01-02T00:00:00Z' } },
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', fakeDocument)
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('navigator', { onLine: true })
  fakeDocument.visibilityState = 'visible'
  claim.mockReset().mockResolvedValue(response)
  handleReward.mockReset()
})
afterEach(() => {
  stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the reward is claimed at once and at the reset, even if the device’s clock changes', async () => {
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(0)
  expect(handleReward).toHaveBeenCalledOnce()
  // The clock goes back a day, so by `Date.now()` 24 hours would remain at the reset, while
  // `performance.now()` isn't affected. The smaller remaining time counts, so the claim is still
  // due after ten minutes.
  vi.setSystemTime(Date.now() - 24 * 60 * minute)
  await vi.advanceTimersByTimeAsync(10 * minute - 1)
  expect(claim).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(claim).toHaveBeenCalledTimes(2)
})

test('hidden pages claim nothing', async () => {
  fakeDocument.visibilityState = 'hidden'
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(minute)
  expect(claim).not.toHaveBeenCalled()
  fakeDocument.visibilityState = 'visible'
  fakeDocument.dispatchEvent(new Event('visibilitychange'))
  // The first claim is still pending, so the second event is ignored.
  fakeDocument.dispatchEvent(new Event('visibilitychange'))
  expect(claim).toHaveBeenCalledOnce()
})

test('a failed claim is retried when back online, and a response after stopping is ignored', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  // The reset equals the server's time: a delay of 0 is refused as invalid, and no timer is
  // started.
  claim.mockResolvedValueOnce({
    ...response,
    state: { ...response.state, daily: { next_reset_at: response.state.server_time } },
  })
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(20 * minute)
  expect(claim).toHaveBeenCalledOnce()
  expect(log).toHaveBeenCalledOnce()
  // No next claim was scheduled, so the event claims at once. Stopping before the response arrives
  // means that it is neither handled nor logged.
  window.dispatchEvent(new Event('online'))
  stop()
  await vi.advanceTimersByTimeAsync(20 * minute)
  expect(claim).toHaveBeenCalledTimes(2)
  expect(handleReward).not.toHaveBeenCalled()
  expect(log).toHaveBeenCalledOnce()
})
