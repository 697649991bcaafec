/*
 * Checks two analytics reporters without a browser: the viewing time meter, driven by a fake video
 * and fake timers, and the failure report, driven by rerendering its hook. The event sender is
 * mocked, so the calls it receives are what the second test inspects.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '@/shared/api/errors/api-errors'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import { FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { type PlaybackFailures, usePlaybackFailureReport } from './use-playback-failure-report'
import { measureViewingTime } from './use-viewing-time-report'

vi.mock('@/shared/session/analytics', () => ({ sendAnalyticsEvent: vi.fn() }))

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('viewing time counts only while the video advances in a visible tab', () => {
  // The test flips `hidden` by hand, so the page is a plain event target with a writable field.
  const page = Object.assign(new EventTarget(), { hidden: false })
  vi.stubGlobal('document', page)
  vi.stubGlobal('window', new EventTarget())
  const video = new FakeVideo()
  const report = vi.fn()
  const isBound = () => true
  const stop = measureViewingTime({ video: video as unknown as HTMLVideoElement, isBound, report })
  // Time passes first, then the state changes and the event fires. The seconds thus belong to the
  // stretch that ends with the event.
  const watch = (seconds: number, event: string, state: Partial<FakeVideo> = {}) => {
    vi.advanceTimersByTime(seconds * 1000)
    Object.assign(video, state)
    video.emit(event)
  }
  // The 5 seconds before playback don't count. Then 10 count up to the seek, 3 don't during it, 7
  // count up to the stall, 4 don't during it, and 2 count until the tab is hidden: 10 + 7 + 2 = 19
  // seconds.
  watch(5, 'playing', { paused: false, readyState: 4 })
  watch(10, 'seeking', { seeking: true })
  watch(3, 'seeked', { seeking: false })
  watch(7, 'waiting')
  watch(4, 'playing')
  vi.advanceTimersByTime(2000)
  page.hidden = true
  page.dispatchEvent(new Event('visibilitychange'))
  // A minute in the hidden tab adds nothing, even with a `timeupdate`. The last second, after the
  // return, makes the second report.
  watch(60, 'timeupdate')
  page.hidden = false
  page.dispatchEvent(new Event('visibilitychange'))
  watch(1, 'pause', { paused: true, ended: true })
  // The `ended` event and `stop` come after the time was reported and must not add a third call.
  video.emit('ended')
  stop()
  expect(report.mock.calls).toEqual([
    [19_000, undefined],
    [1000, 'ended'],
  ])
})

test('each failure is reported once per episode', async () => {
  const selection = { source_id: 'seventh', season_number: '1', episode_number: '7' }
  const fine: PlaybackFailures = {
    animeId: 5,
    provider: 'kodik',
    selection,
    catalogStatus: null,
    catalogError: null,
    sourceFailure: null,
    mediaFailure: null,
  }
  const failed: PlaybackFailures = {
    ...fine,
    sourceFailure: { stage: 'source_lookup', kind: 'http', status: 503 },
  }
  const { rerender } = await renderHook(usePlaybackFailureReport, fine)
  // Clearing the mock first makes each result hold the events of one rerender.
  const actions = async (failures: PlaybackFailures) => {
    vi.mocked(sendAnalyticsEvent).mockClear()
    await rerender(failures)
    return vi.mocked(sendAnalyticsEvent).mock.calls.map(([event]) => event)
  }
  const [event] = await actions(failed)
  expect(event).toMatchObject({
    action: 'video_source_error',
    parameters: { anime_id: 5, episode_number: '7', failure_kind: 'http', http_status: 503 },
  })
  // The source failure is still present and was reported before, so just the media failure is new.
  const mediaFailure = { stage: 'media_audio', kind: 'audio_selection' } as const
  expect(await actions({ ...failed, mediaFailure })).toMatchObject([
    { action: 'video_media_error' },
  ])
  // A render without failures ends the earlier one, so the same failure counts as new on the next
  // line. A change of episode has that effect too.
  expect(await actions(fine)).toEqual([])
  expect(await actions(failed)).toHaveLength(1)
  const next = { ...selection, episode_number: '8' }
  expect(await actions({ ...failed, selection: next })).toHaveLength(1)

  const catalogError = new AppError('VIDEO_TITLE_BLOCKED', '', 451)
  const blocked = await actions({ ...fine, catalogStatus: 'blocked', catalogError })
  const parameters = { catalog_status: 'blocked', error_code: 'VIDEO_TITLE_BLOCKED' }
  expect(blocked).toMatchObject([{ action: 'video_catalog_error', parameters }])
})
