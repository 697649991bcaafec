/*
 * Checks when `watchStalls` gives up on a host and when it keeps waiting. `runDry` starts the
 * watch on a fake video that has run out of data, and each test advances fake time over its
 * one-second checks. Signs of life or playback elsewhere must keep the count of silent seconds
 * from reaching 10, while lasting silence must first restart a stream and then report the host
 * once.
 */
import type Hls from 'hls.js'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeVideo } from '../../../../tests/fake-video'
import type { RemotePlayback } from '../../terms/player-media'
import { setRemotePlayback } from '../remote-playbacks'
import { watchStalls } from './watch-stalls'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('document', { hidden: false })
})
afterEach(() => vi.useRealTimers())

/** A film that has played all that it had, in its first half. */
function runDry(format: 'file' | 'stream') {
  const fake = new FakeVideo()
  fake.loadMetadata(1400)
  // With 600 of 1400 seconds buffered and `readyState` 2, the film can't play on, so the watch
  // keeps counting.
  Object.assign(fake, { currentTime: 600, bufferedEnd: 600, readyState: 2 })
  const video = fake as unknown as HTMLVideoElement
  const stats = { loaded: 0 }
  const startLoad = vi.fn()
  const stream = { inFlightFragments: { main: { frag: { stats } } }, startLoad }
  const onGone = vi.fn()
  watchStalls(video, {
    stream: format === 'stream' ? (stream as unknown as Hls) : null,
    signal: new AbortController().signal,
    onGone,
  })
  // Marks the film as waiting, whether or not the fake counts as paused.
  fake.emit('waiting')
  return { fake, video, stats, startLoad, onGone }
}
type Film = ReturnType<typeof runDry>

const cases: [moment: string, format: 'file' | 'stream', happen: (film: Film) => void][] = [
  ['the file comes slowly', 'file', ({ fake }) => fake.emit('progress')],
  ['the stream’s next piece comes slowly', 'stream', ({ stats }) => (stats.loaded += 100)],
  ['the line is lost', 'file', () => vi.stubGlobal('navigator', { onLine: false })],
  ['a television plays', 'file', ({ video }) => setRemotePlayback(video, {} as RemotePlayback)],
  ['it plays on', 'file', ({ fake }) => Object.assign(fake, { readyState: 4 })],
]
test.each(cases)('a film waits for its host while %s', async (_, format, happen) => {
  const film = runDry(format)
  for (let second = 0; second < 30; second += 1) {
    // Happens before each check. The stream's byte count has to grow every time, because it is
    // compared with that of the previous check.
    happen(film)
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(film.onGone).not.toHaveBeenCalled()
})

test.each(['file', 'stream'] as const)('a silent host of a %s counts as gone', async (format) => {
  const { startLoad, onGone } = runDry(format)
  await vi.advanceTimersByTimeAsync(9000)
  // The fifth silent check restarts a stream at its expected position, 600. A file has no loader
  // to restart, so no call is expected.
  expect(startLoad.mock.calls, 'a stream loads anew before').toEqual(
    format === 'stream' ? [[600]] : [],
  )
  expect(onGone).not.toHaveBeenCalled()
  // The tenth check reports the host. Silence then grows to 29 without a second report, as only
  // the exact value 10 triggers it.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(onGone).toHaveBeenCalledTimes(1)
})
