import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startDailyClaims } from './daily-reward-claims'

vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

const minute = 60_000
const claim = vi.fn()
const handleReward = vi.fn()
const page = Object.assign(new EventTarget(), { visibilityState: 'visible' })
let stop = () => {}

/** The server's clock is hours away from the viewer's, and its day ends in ten minutes. */
const reply = {
  reward: {},
  state: { server_time: '2020-01-01T23:50:00Z', daily: { next_reset_at: '2020-01-02T00:00:00Z' } },
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', page)
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('navigator', { onLine: true })
  page.visibilityState = 'visible'
  claim.mockReset().mockResolvedValue(reply)
  handleReward.mockReset()
})
afterEach(() => {
  stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the reward is claimed at once and at the reset, also when the clock is put back meanwhile', async () => {
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(0)
  expect(handleReward).toHaveBeenCalledOnce()
  vi.setSystemTime(Date.now() - 24 * 60 * minute)
  await vi.advanceTimersByTimeAsync(10 * minute - 1)
  expect(claim).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(claim).toHaveBeenCalledTimes(2)
})

test('nothing is claimed for a page that nobody sees', async () => {
  page.visibilityState = 'hidden'
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(minute)
  expect(claim).not.toHaveBeenCalled()
  page.visibilityState = 'visible'
  page.dispatchEvent(new Event('visibilitychange'))
  page.dispatchEvent(new Event('visibilitychange'))
  expect(claim).toHaveBeenCalledOnce()
})

test('a failure is tried again when the viewer comes back, and a late reply is nobody’s', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  claim.mockResolvedValueOnce({
    ...reply,
    state: { ...reply.state, daily: { next_reset_at: reply.state.server_time } },
  })
  stop = startDailyClaims(claim, handleReward)
  await vi.advanceTimersByTimeAsync(20 * minute)
  expect(claim).toHaveBeenCalledOnce()
  expect(log).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('online'))
  stop()
  await vi.advanceTimersByTimeAsync(20 * minute)
  expect(claim).toHaveBeenCalledTimes(2)
  expect(handleReward).not.toHaveBeenCalled()
  expect(log).toHaveBeenCalledOnce()
})
