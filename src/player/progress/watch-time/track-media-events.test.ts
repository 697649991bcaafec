/*
 * Drives a fake video and a fake cast device through trackMediaEvents and records what reaches the
 * queue. Each step clears the record, performs one action and compares the events that followed.
 * The steps build on each other, because the tracker compares each state with the last one it saw,
 * so their order matters.
 */
import { expect, test, vi } from 'vitest'
import { bindVideo, FakeVideo } from '../../../../tests/support/unit/fake-video'
import type { CastSnapshot, PlayerMediaSource, RemotePlayback } from '../../common/player-media'
import { getMediaBinding } from '../../media/media-bindings'
import { setRemotePlayback } from '../../media/remote-playbacks'
import { trackMediaEvents } from './track-media-events'
import type { WatchProgressQueue } from './watch-progress-queue'

const source: PlayerMediaSource = { quality: '720', src: '/a.mp4', format: 'mp4', hls: null }

test('playback events are reported for local playback and casting, with possible seeks', async () => {
  // The tracker listens for pagehide and pageshow on window, so a real EventTarget is needed to
  // add and dispatch them.
  vi.stubGlobal('window', new EventTarget())
  const fake = new FakeVideo()
  const video = fake as unknown as HTMLVideoElement
  bindVideo(fake, 'a', source)
  let events: string[] = []
  // Only an explicit false is marked as paused; an omitted argument leaves the event name bare.
  const note = (event: string, playing?: boolean) =>
    void events.push(playing === false ? `${event}, paused` : event)
  const queue = { send: note, capture: () => null, flush: () => note('flush') }
  const unsubscribe = trackMediaEvents(video, queue as unknown as WatchProgressQueue)
  const eventsOf = async (act: () => unknown) => {
    events = []
    await act()
    return events
  }
  const updateCast = (change: Partial<CastSnapshot>) => () => {
    const snapshot = { ready: true, position: 5, duration: 100, playbackRate: 1, ...change }
    const binding = getMediaBinding(video)
    const remote = { binding, snapshot, receivedAt: 0, getPendingPosition: () => null }
    setRemotePlayback(video, remote as unknown as RemotePlayback)
  }

  fake.loadMetadata(100)
  expect(await eventsOf(() => fake.play())).toEqual(['play'])
  expect(await eventsOf(() => fake.emit('seeking'))).toEqual(['seek, paused'])
  expect(await eventsOf(() => fake.emit('seeked'))).toEqual(['seek'])
  fake.playbackRate = 2
  expect(await eventsOf(() => fake.emit('ratechange'))).toEqual(['rate_change'])

  // A snapshot that isn't ready is not remembered, so the next one is still compared with the
  // local video.
  expect(await eventsOf(updateCast({ ready: false }))).toEqual([])
  // The rate also drops from 2 to 1 here, but a new command revision takes precedence and gives a
  // single resync.
  expect(await eventsOf(updateCast({ commandRevision: 0 }))).toEqual(['resync'])
  expect(await eventsOf(updateCast({ commandRevision: 0, buffering: true }))).toEqual(['pause'])
  expect(await eventsOf(updateCast({ commandRevision: 1 }))).toEqual(['resync'])
  // The local element pauses, but the state is read from the cast device, which is still playing.
  expect(await eventsOf(() => fake.pause()), 'the cast device plays on').toEqual(['play'])
  expect(await eventsOf(updateCast({ commandRevision: 1, ended: true }))).toEqual(['end'])
  // Returning to the local video changes the revision as well, hence another resync.
  expect(await eventsOf(() => setRemotePlayback(video, null))).toEqual(['resync'])
  expect(await eventsOf(() => window.dispatchEvent(new Event('pagehide')))).toEqual(['flush'])
  unsubscribe()
  expect(await eventsOf(() => fake.play())).toEqual([])
})
