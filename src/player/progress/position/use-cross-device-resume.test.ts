/*
 * Checks when the hook looks for a newer position, using a fake video, a fake clock and a page
 * that stays visible. The store's method returns null, so only the number of checks matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeVideo } from '../../../../tests/support/unit/fake-video'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useCrossDeviceResume } from './use-cross-device-resume'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'visible' }))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('newer positions are checked when the page becomes visible or after a long pause, not after a short one', async () => {
  const video = new FakeVideo()
  const adoptNewerPosition = vi.fn(async () => null)
  const hook = await renderHook(useCrossDeviceResume, {
    video: video as unknown as HTMLVideoElement,
    positionStore: { adoptNewerPosition },
    enabled: true,
  })
  const comeIntoSight = () => document.dispatchEvent(new Event('visibilitychange'))
  // The video is still paused, so becoming visible triggers a check.
  comeIntoSight()
  expect(adoptNewerPosition).toHaveBeenCalledTimes(1)
  await video.play()
  // The video is playing, so this event is ignored.
  comeIntoSight()
  video.pause()
  vi.advanceTimersByTime(30_000)
  await video.play()
  expect(adoptNewerPosition).toHaveBeenCalledTimes(1)
  video.pause()
  // The pause of 90 seconds exceeds the limit of 60, while the earlier 30 didn't.
  vi.advanceTimersByTime(90_000)
  await video.play()
  expect(adoptNewerPosition, 'the page was visible all the time').toHaveBeenCalledTimes(2)
  await hook.unmount()
})
