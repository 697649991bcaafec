/*
 * Checks which positions the capture hook saves and which it only reports, by moving a fake video
 * and sending it media events. `openEpisode` mounts the hook on a bound video, and each save is
 * recorded as a short string such as "7 340". Time is faked, so interval saves happen only when a
 * test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { bindVideo, FakeVideo } from '../../../../tests/support/unit/fake-video'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../../common/pending-seek'
import type { PlayerMediaSource } from '../../common/player-media'
import { usePlaybackPositionCapture } from './use-playback-position-capture'

/**
 * One shared object that the stubbed navigator refers to, so a test can switch the activation
 * while the hook is mounted.
 */
const userActivation = { isActive: true }
beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { userActivation })
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'visible' }))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const source: PlayerMediaSource = { quality: '720', src: '/a.mp4', format: 'mp4', hls: null }

/** A bound video of 1420 seconds that hasn't been played yet. */
async function openEpisode() {
  // Stands in for the video's played time ranges. A length of 0 means that nothing has been
  // played, which keeps the hook from saving.
  const played = { length: 0, start: () => 0, end: () => 1 }
  const fake = Object.assign(new FakeVideo(), { played })
  fake.loadMetadata(1420)
  const video = fake as unknown as HTMLVideoElement
  bindVideo(fake, 'a', source)
  const saved: string[] = []
  const options = {
    video,
    pendingSeekRef: createPendingSeek(),
    mediaUrl: source.src,
    selection: { source_id: 'a', season_number: '1', episode_number: '7' },
    sourceToken: 'token',
    save: vi.fn(({ episode_number, current_time_seconds, is_finished }) => {
      saved.push(`${episode_number} ${current_time_seconds}${is_finished ? ' finished' : ''}`)
    }),
    onStart: vi.fn(),
    onCapture: vi.fn(),
  }
  const hook = await renderHook(usePlaybackPositionCapture, options)
  return {
    ...hook,
    options,
    saved,
    video: fake,
    played,
    // The range has to exist before the play event, because the hook reads it while handling that
    // event.
    play: () => {
      played.length = 1
      fake.play()
    },
  }
}

test('positions are saved only after playback: on pause, at the end and at intervals', async () => {
  const { video, options, saved, play } = await openEpisode()
  // Before playback, positions are reported through `onCapture` but never become a pending save,
  // so seeking and leaving the page save nothing.
  video.moveTo(300)
  video.emit('seeked')
  window.dispatchEvent(new Event('pagehide'))
  expect(saved).toEqual([])
  expect(options.onCapture).toHaveBeenCalledWith(
    expect.objectContaining({ current_time_seconds: 300 }),
  )

  play()
  video.moveTo(330)
  vi.advanceTimersByTime(30_000)
  video.moveTo(340)
  video.pause()
  // The interval timer keeps running during the pause but skips its saves, so these five minutes
  // add no entry.
  vi.advanceTimersByTime(300_000)
  // The save keeps the real end at 1420, while the captured position goes back to 0.
  Object.assign(video, { currentTime: 1420, ended: true })
  video.emit('ended')
  expect(saved).toEqual(['7 330', '7 340', '7 1420 finished'])
  const [position] = options.onCapture.mock.lastCall ?? []
  expect(position, 'another dub starts over').toMatchObject({ current_time_seconds: 0 })
})

test('only playback started by the viewer calls onStart, not an automatic start', async () => {
  const { video, options, play } = await openEpisode()
  play()
  expect(options.onStart).toHaveBeenCalledTimes(1)
  video.pause()
  // Without user activation, the same change from paused to playing counts as an automatic start.
  userActivation.isActive = false
  play()
  userActivation.isActive = true
  expect(options.onStart).toHaveBeenCalledTimes(1)
})

test('closing the player during a seek saves the seek’s target', async () => {
  const { video, saved, play, unmount } = await openEpisode()
  play()
  video.moveTo(340)
  // The seeking event updates the pending position to 900 without saving it. Only the cleanup on
  // unmounting saves it.
  Object.assign(video, { seeking: true, currentTime: 900 })
  video.emit('seeking')
  video.moveTo(900)
  expect(saved).toEqual([])
  await unmount()
  expect(saved).toEqual(['7 900'])
})

test('a pending seek isn’t overwritten by the video’s current position', async () => {
  const { video, options, saved, play, unmount } = await openEpisode()
  play()
  video.moveTo(340)
  // From here on, the jump to 0 isn't captured and the pause doesn't save. The pending position
  // stays at 340, and unmounting saves it once the seek has been applied.
  options.pendingSeekRef.resumeAt(340)
  video.moveTo(0)
  video.pause()
  expect(saved).toEqual([])
  options.pendingSeekRef.applied()
  await unmount()
  expect(saved).toEqual(['7 340'])
})

test('another episode counts as not played yet', async () => {
  const { video, options, saved, play, played, rerender } = await openEpisode()
  play()
  video.moveTo(340)
  const selection = { ...options.selection, source_id: 'b', episode_number: '8' }
  // Changing the selection runs the effect's cleanup, which saves the old episode's position under
  // its own number, 7.
  await rerender({ ...options, selection })
  expect(saved).toEqual(['7 340'])

  // The new media has no played range, and the last played episode is still 7, so the pause at 5
  // seconds saves nothing for 8.
  played.length = 0
  bindVideo(video, 'b', source)
  video.moveTo(5)
  video.pause()
  expect(saved).toHaveLength(1)
})
