/*
 * Runs `detectStalls` against a fake video and a minimal fake of hls.js, with fake timers standing
 * in for its check once a second. `stallVideo` builds a video stuck at the end of its buffer and
 * starts the detection. The tests then change the returned objects, let seconds pass and look at
 * whether the timeout callback, a small seek or `startLoad` followed. The signals are never
 * aborted, so a detection keeps counting until its test ends.
 */
import type Hls from 'hls.js'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeVideo } from '../../../../tests/support/unit/fake-video'
import type { RemotePlayback } from '../../common/player-media'
import { setRemotePlayback } from '../remote-playbacks'
import { detectStalls } from './stall-detection'

beforeEach(() => {
  vi.useFakeTimers()
  // Seconds count as silent only while the browser is online and the page visible. Stubbing both
  // before each test also undoes the offline case.
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('document', { hidden: false })
})
afterEach(() => vi.useRealTimers())

/** A video that has played all its buffered data. */
function stallVideo(format: 'file' | 'stream') {
  const fake = new FakeVideo()
  fake.loadMetadata(1400)
  // The buffer ends at 600 of 1400 seconds and `readyState` 2 is below `HAVE_FUTURE_DATA`, so
  // `hasFutureData` is false and the video goes on waiting.
  Object.assign(fake, { currentTime: 600, bufferedEnd: 600, readyState: 2 })
  const video = fake as unknown as HTMLVideoElement
  const stats = { loaded: 0 }
  const main = { frag: { stats }, state: 'FRAG_LOADING' }
  const startLoad = vi.fn()
  const stream = { inFlightFragments: { main }, startLoad }
  const onGone = vi.fn()
  detectStalls(video, {
    stream: format === 'stream' ? (stream as unknown as Hls) : null,
    signal: new AbortController().signal,
    onServerTimeout: onGone,
  })
  fake.emit('waiting')
  return { fake, video, main, startLoad, onGone }
}
type StalledVideo = ReturnType<typeof stallVideo>

const cases: [
  moment: string,
  format: 'file' | 'stream',
  happen: (stalled: StalledVideo) => void,
][] = [
  ['the file loads slowly', 'file', ({ fake }) => fake.emit('progress')],
  [
    'the stream’s next fragment loads slowly',
    'stream',
    ({ main }) => (main.frag.stats.loaded += 100),
  ],
  ['the browser is offline', 'file', () => vi.stubGlobal('navigator', { onLine: false })],
  ['a cast device plays', 'file', ({ video }) => setRemotePlayback(video, {} as RemotePlayback)],
  ['playback has resumed', 'file', ({ fake }) => Object.assign(fake, { readyState: 4 })],
]
test.each(cases)('a stalled video doesn’t fail while %s', async (_, format, happen) => {
  const stalled = stallVideo(format)
  for (let second = 0; second < 30; second += 1) {
    // Repeated every second, since a single sign of life would only set the count back to 0.
    // Thirty seconds are three times the limit.
    happen(stalled)
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(stalled.onGone).not.toHaveBeenCalled()
})

test.each([
  ['file', 'file', {}],
  ['stream', 'stream', {}],
  ['seek in Safari', 'file', { seeking: true, paused: false, readyState: 4 }],
] as const)('a stalled %s fails when its server doesn’t respond', async (_, format, state) => {
  const { fake, startLoad, onGone } = stallVideo(format)
  Object.assign(fake, state)
  // Nine checks bring the count to 9, one short of the limit of 10. The count then runs on to 29,
  // but it is compared for equality, so the callback fires once.
  await vi.advanceTimersByTimeAsync(9000)
  expect(onGone).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(onGone).toHaveBeenCalledTimes(1)
  expect(startLoad, 'the request is still running').not.toHaveBeenCalled()
})

test('an idle hls.js is made to load again', async () => {
  const { fake, main, startLoad } = stallVideo('stream')
  main.state = 'IDLE'
  await vi.advanceTimersByTimeAsync(9000)
  // The third silent check moves 600 to 600.1. The count passes 3 only once, so the other six
  // checks add nothing.
  expect(fake.currentTime, 'a small seek ahead').toBe(600.1)

  const notStarted = stallVideo('stream')
  notStarted.main.state = 'IDLE'
  // No metadata while the network is loading: there is nothing to seek in yet, so `startLoad` is
  // called with the expected position, 600.
  Object.assign(notStarted.fake, { readyState: 0, networkState: 2 })
  await vi.advanceTimersByTimeAsync(9000)
  expect(notStarted.startLoad.mock.calls).toEqual([[600]])
  expect(startLoad).not.toHaveBeenCalled()
})
