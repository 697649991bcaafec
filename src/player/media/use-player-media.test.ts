/*
 * Exercises usePlayerMedia against a fake video element and a fake streaming class, without
 * decoding or network. play() mounts the hook with one source and returns the element, the refs
 * and a reader of the latest result. A test then sets fields on the element, emits events inside
 * act so that React settles, and checks the hook's state, the pending seek or the stream. The
 * streams array is shared by the tests and collects instances in order of creation, so it has to
 * be emptied before each test.
 */
import { act, useEffect } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../common/pending-seek'
import type { CastSnapshot, PlayerMediaSource, PlayerPosition } from '../common/player-media'
import { getMediaBinding } from './media-bindings'
import { setRemotePlayback } from './remote-playbacks'
import { usePlayerMedia } from './use-player-media'

/**
 * The mock factory further down needs FakeHls, and vi.mock is moved above the imports, so the
 * class has to be created in vi.hoisted to exist by then.
 */
const { FakeHls, streams } = vi.hoisted(() => {
  const streams: InstanceType<typeof FakeHls>[] = []
  type Listener = (event: string, data: object) => void

  /** The part of hls.js that the player uses. */
  class FakeHls {
    /**
     * tell() looks a listener up by the same value that a subscriber reads from here, so the
     * strings only have to differ from each other.
     */
    static readonly Events = {
      MANIFEST_PARSED: 'manifest parsed',
      AUDIO_TRACKS_UPDATED: 'audio tracks updated',
      ERROR: 'error',
    }
    static readonly isSupported = () => true
    /**
     * Holds one listener for an event: a second on() for the same event replaces the first.
     */
    private readonly listeners = new Map<string, Listener>()
    /**
     * The index in this array is the track number. The second entry has no lang, which corresponds
     * to `language: null` in the audioTracks below.
     */
    audioTracks = [{ name: 'Голос прибоя', lang: 'ru' }, { name: 'Оригинал' }]
    audioTrack = 0
    currentLevel = -1
    abrEwmaDefaultEstimate = 1_000_000
    bandwidthEstimate = 9_000_000
    destroyed = false
    readonly config: object

    constructor(config: object) {
      this.config = config
      streams.push(this)
    }
    on(event: string, listener: Listener) {
      this.listeners.set(event, listener)
    }
    /**
     * An event without a listener is ignored, so a test may send events that the hook never
     * subscribed to.
     */
    tell(event: keyof typeof FakeHls.Events, data = {}) {
      this.listeners.get(FakeHls.Events[event])?.(event, data)
    }
    attachMedia() {}
    loadSource() {}
    /**
     * Has to stay a prototype method, not an arrow field, because the retry test spies on
     * FakeHls.prototype.
     */
    startLoad() {}
    destroy() {
      this.destroyed = true
    }
  }
  return { FakeHls, streams }
})
vi.mock('./load-hls', () => ({ loadHls: async () => FakeHls }))

const file: PlayerMediaSource = { quality: '720', src: '/720.mp4', format: 'mp4', hls: null }
const audioTracks = [
  { id: 0, name: 'Голос прибоя', language: 'ru', isDefault: true },
  { id: 1, name: 'Оригинал', language: null, isDefault: false },
]
/**
 * Level 1 and the two tracks are what the stream test expects to find applied to the fake.
 */
const stream: PlayerMediaSource = {
  quality: '480',
  src: '/film.m3u8',
  format: 'hls',
  hls: { level: 1, height: 480, audioTracks },
}
const selection = { source_id: 'seventh', season_number: '1', episode_number: '7' }
const position = { source_id: 'seventh', season_number: '1', episode_number: '7' }

beforeEach(() => {
  vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  streams.length = 0
})
// Undoes the spies, including the one on FakeHls.prototype, so that call counts don't leak into
// the next test.
afterEach(() => vi.restoreAllMocks())

async function play(source: PlayerMediaSource) {
  const fake = new FakeVideo()
  // Both names are the same object: tests drive it as `fake` and pass it to typed functions as
  // `video`.
  const video = fake as unknown as HTMLVideoElement
  const refs = {
    pendingSeekRef: createPendingSeek(),
    currentPositionRef: { current: null as PlayerPosition | null },
  }
  const onEpisodeEnded = vi.fn()
  const input: Parameters<typeof usePlayerMedia>[0] = {
    videoElement: video,
    videoRef: { current: video },
    currentSource: source,
    ...refs,
    selectedAudioTrack: 0,
    sourceId: 'seventh',
    selection,
    playbackRate: 1,
  }
  // The wrapper stands for a component that reacts to the end of an episode. Its effect runs when
  // isEnded changes, so the mock counts changes to true rather than `ended` events.
  const { result, rerender, unmount } = await renderHook((present: typeof input) => {
    const media = usePlayerMedia(present)
    const { isEnded } = media
    useEffect(() => {
      if (isEnded) onEpisodeEnded()
    }, [isEnded])
    return media
  }, input)
  // Merges into the initial input, not into the last one, so an earlier change is undone by the
  // next call unless it is repeated.
  const change = (part: Partial<typeof input>) => rerender({ ...input, ...part })
  return { fake, video, refs, onEpisodeEnded, media: result, change, unmount }
}

test('another quality continues at the same position, with a single seek', async () => {
  const { fake, refs, media, change } = await play(file)
  await act(async () => fake.loadMetadata(1400))
  refs.currentPositionRef.current = { ...position, current_time_seconds: 754 }
  const seeks: number[] = []
  let time = 0
  // Records each write to currentTime and leaves the element seeking, as a browser does until
  // `seeked`. Reading the final value alone wouldn't reveal a repeated seek.
  Object.defineProperty(fake, 'currentTime', {
    get: () => time,
    set(next: number) {
      time = next
      seeks.push(next)
      fake.seeking = true
    },
  })

  await change({ currentSource: { ...file, src: '/360.mp4' } })
  expect(refs.pendingSeekRef.current).toBe(754)
  // Position 754 can't be reached yet, so neither `progress` nor play() may cause a write to
  // currentTime.
  fake.seekableEnd = null
  await act(async () => {
    fake.emit('progress')
    await fake.play()
  })
  expect(seeks).toEqual([])
  expect(fake.paused, 'nothing plays before the position is seekable').toBe(true)

  // Each of these three steps is an occasion to apply the pending seek, but only one write may
  // result.
  await act(async () => {
    fake.loadMetadata(1400)
    fake.emit('progress')
    fake.emit('canplay')
  })
  // The flag is lowered before the event, the order in which a browser finishes a seek.
  fake.seeking = false
  await act(async () => fake.emit('seeked'))
  expect(seeks).toEqual([754])
  expect(refs.pendingSeekRef.current).toBe(null)
  expect(media().clock.read().currentTime).toBe(754)
})

test('a video that the browser reloads by itself continues at the same position', async () => {
  const { fake, refs } = await play(file)
  await act(async () => {
    fake.loadMetadata(1400)
    fake.moveTo(754)
    // A reload puts the element back to 0 before `emptied` is heard, so 754 has to come from what
    // the hook remembered. The later move to 0 must not overwrite it.
    Object.assign(fake, { currentTime: 0, readyState: 0 })
    fake.emit('emptied')
    fake.moveTo(0)
  })
  expect(refs.pendingSeekRef.current).toBe(754)
  await act(async () => fake.loadMetadata(1400))
  expect(fake.currentTime).toBe(754)
})

test('a saved position beyond the end needs the viewer’s choice', async () => {
  const { fake, refs, media } = await play(file)
  // 1500 lies past the 1400 seconds of the video, so playback has to stop and ask instead of
  // jumping to the end.
  refs.pendingSeekRef.resumeAt(1500)
  await act(async () => {
    fake.loadMetadata(1400)
    await fake.play()
  })
  // Compared by identity: the problem is the source object it belongs to, not a flag.
  expect(media().resumeProblem).toBe(file)
  expect(fake.paused).toBe(true)
  expect(() => media().handleSeek(1400.5)).toThrow('Позиция просмотра превышает длительность видео')

  await act(async () => media().handleSeek(1395))
  expect(media().resumeProblem).toBe(null)
  expect(refs.pendingSeekRef.current).toBe(null)
  // A skip is clamped where an explicit seek throws: 1395 + 10 gives 1405, which becomes 1400.
  await act(async () => media().skip(10))
  expect(fake.currentTime).toBe(1400)
})

test('a seek is shown immediately, also while resuming', async () => {
  const { fake, refs, media } = await play(file)
  refs.pendingSeekRef.resumeAt(300)
  await act(async () => fake.loadMetadata(1400))
  // Keeps the resuming seek unfinished, so the clock has to show the target, first 300 and then
  // the viewer's 60.
  fake.seeking = true
  expect(media().clock.read().currentTime).toBe(300)
  await act(async () => media().handleSeek(60))
  expect(media().clock.read().currentTime).toBe(60)
})

test('the duration is known once the video has metadata', async () => {
  const { fake, media } = await play(file)
  fake.duration = 1400
  // A duration that arrives before the metadata is still shown as 0.
  await act(async () => fake.emit('durationchange'))
  expect(media().duration).toBe(0)
  await act(async () => fake.loadMetadata(1400))
  expect(media().duration).toBe(1400)
})

test('unmuting works at volume 0', async () => {
  const { fake, media } = await play(file)
  const toggle = async () => {
    await act(async () => media().toggleMute())
    return { volume: fake.volume, muted: fake.muted }
  }
  await act(async () => media().handleVolumeChange(0.8))
  expect(await toggle()).toEqual({ volume: 0.8, muted: true })
  expect(await toggle()).toEqual({ volume: 0.8, muted: false })
  // At volume 0 the toggle has to make sound audible instead of setting `muted`. It raises the
  // volume to 0.5, not to the earlier 0.8.
  await act(async () => media().handleVolumeChange(0))
  expect(await toggle()).toEqual({ volume: 0.5, muted: false })
})

test('a failure is reported once, keeps the position, and is cleared by another source', async () => {
  const { fake, refs, media, change } = await play(file)
  await act(async () => fake.loadMetadata(1400))
  // Both errors arrive in one act, before React renders again. The position moves from 120.5 to
  // 121 in between, so a pending seek of 120.5 shows that the second error changed nothing.
  await act(async () => {
    fake.moveTo(120.5)
    Object.assign(fake, { error: { code: 3 }, networkState: 1 })
    fake.emit('error')
    fake.currentTime = 121
    fake.emit('error')
  })
  const failure = { stage: 'media_binding', kind: 'native', code: 3, format: 'mp4' }
  expect(media().mediaFailure).toEqual({ ...failure, networkState: 1, readyState: 4 })
  expect(media().isPlaying).toBe(false)
  expect(refs.pendingSeekRef.current).toBe(120.5)

  fake.error = null
  // The copy has the same src but another identity, which is enough to reload the source and drop
  // the failure.
  await change({ currentSource: { ...file } })
  expect(media().videoError).toBe(false)
  expect(refs.pendingSeekRef.current).toBe(120.5)
})

test('a stream plays the selected quality and dub, and fails without that dub', async () => {
  const { fake, media, change, unmount } = await play(stream)
  const hls = streams.at(-1)
  await act(async () => {
    hls?.tell('MANIFEST_PARSED')
    hls?.tell('AUDIO_TRACKS_UPDATED')
  })
  expect(hls).toMatchObject({ currentLevel: 1, audioTrack: 0 })
  await act(async () => fake.loadMetadata(1400))
  await change({ selectedAudioTrack: 1 })
  expect(hls?.audioTrack).toBe(1)
  // Switching the dub has to reuse the running instance; a second entry here would mean that the
  // stream was created anew.
  expect(streams, 'without a reload').toHaveLength(1)

  // Two tracks now share the name of the selected dub, so the choice is ambiguous and has to fail
  // rather than play a guess.
  hls?.audioTracks.push({ name: 'Оригинал' })
  await act(async () => hls?.tell('AUDIO_TRACKS_UPDATED'))
  expect(media().mediaFailure).toEqual({ stage: 'media_audio', kind: 'audio_selection' })
  expect(hls?.destroyed).toBe(true)
  expect(getMediaBinding(fake as unknown as HTMLVideoElement)).toBe(null)

  // change() starts from the initial input, so this also goes back to dub 0.
  await change({ currentSource: { ...stream } })
  // The second instance starts with a higher estimate than the first, after the first one measured
  // 9,000,000.
  const speeds = [{ abrEwmaDefaultEstimate: 1_000_000 }, { abrEwmaDefaultEstimate: 3_000_000 }]
  expect(streams.map(({ config }) => config)).toMatchObject(speeds)
  const error = { type: 'networkError', details: 'fragLoadError', response: { code: 503 } }
  // The same error is sent twice, differing only in `fatal`; the first must leave no failure.
  await act(async () => streams.at(-1)?.tell('ERROR', { ...error, fatal: false }))
  expect(media().mediaFailure).toBe(null)
  await act(async () => streams.at(-1)?.tell('ERROR', { ...error, fatal: true }))
  expect(media().mediaFailure).toMatchObject({ kind: 'hls', details: 'fragLoadError', status: 503 })
  await unmount()
})

test('a stream that has started keeps retrying after a network failure', async () => {
  // Installed before the hook mounts, so that the timers it sets run on the fake clock.
  vi.useFakeTimers()
  const { fake, media, unmount } = await play(stream)
  // Has no response, unlike the 503 above, and comes after the metadata, so the stream counts as
  // started.
  const unanswered = { type: 'networkError', details: 'fragLoadError', fatal: true }
  await act(async () => fake.loadMetadata(1400))
  const goOn = vi.spyOn(FakeHls.prototype, 'startLoad')
  for (const tries of [1, 2]) {
    await act(async () => streams.at(-1)?.tell('ERROR', unanswered))
    // Ten seconds are enough for one retry, and startLoad must have run once more after each
    // round.
    await vi.advanceTimersByTimeAsync(10_000)
    expect(goOn).toHaveBeenCalledTimes(tries)
    expect(media().mediaFailure).toBe(null)
  }
  await unmount()
  vi.useRealTimers()
})

test('a stream’s duration is known with its metadata, not with its manifest', async () => {
  const { fake, media } = await play(stream)
  fake.duration = 1400
  await act(async () => fake.emit('durationchange'))
  expect(media().duration).toBe(0)
  await act(async () => fake.loadMetadata(1400))
  expect(media().duration).toBe(1400)
})

test('the end of an episode is reported once, and again after a replay', async () => {
  const { fake, onEpisodeEnded } = await play(file)
  // Returns the running total of reports, not those of this call alone. It is read after act, when
  // the effects have run.
  const end = async () => {
    await act(async () => {
      Object.assign(fake, { ended: true, paused: true })
      fake.moveTo(1400)
      fake.emit('ended')
    })
    return onEpisodeEnded.mock.calls.length
  }
  await act(async () => fake.loadMetadata(1400))
  expect(await end()).toBe(1)
  expect(await end(), 'the same end').toBe(1)
  // Only leaving the ended state lets the next end count as a new one.
  fake.ended = false
  await act(async () => fake.moveTo(0))
  expect(await end()).toBe(2)
})

test('a cast device is shown and controlled in place of the element', async () => {
  const { fake, video, media } = await play(file)
  await act(async () => fake.loadMetadata(1400))
  const binding = getMediaBinding(video)
  if (!binding) throw new Error('Nothing is bound')
  const remote = {
    binding,
    receivedAt: performance.now(),
    playing: true,
    playbackRate: 1.5,
    getPendingPosition: () => null,
    apply: vi.fn(async () => {}),
    volume: vi.fn(),
    audio: vi.fn(),
  }
  // Without a snapshot the device has reported nothing yet, so the hook shows buffering and
  // duration 0 although the element knows 1400.
  await act(async () => setRemotePlayback(video, { ...remote, snapshot: null }))
  expect(media()).toMatchObject({ isPlaying: false, isBuffering: true, duration: 0 })

  // Duration 1380 and volume 0.4 differ from the element's values, which proves where the shown
  // state comes from.
  const snapshot: CastSnapshot = {
    operationId: '',
    resourceId: null,
    connected: true,
    ready: true,
    played: true,
    position: 600,
    duration: 1380,
    paused: true,
    ended: false,
    buffering: false,
    playbackRate: 1.5,
    volume: 0.4,
    muted: false,
    commandRevision: 0,
  }
  await act(async () => setRemotePlayback(video, { ...remote, snapshot }))
  expect(media()).toMatchObject({ isBuffering: false, duration: 1380, volume: 0.4 })
  await act(async () => {
    media().skip(-10)
    media().togglePlayback()
    media().handleVolumeChange(0)
  })
  // `playing` is true although the snapshot says paused: the toggle reverses the requested state
  // and so sends false. Both commands start from position 600, since no new snapshot arrives
  // between them; the skip sends 600 - 10 = 590.
  const state = { position: 600, playing: true, playbackRate: 1.5, seek: false }
  expect(remote.apply.mock.calls).toEqual([
    [{ ...state, position: 590, seek: true }],
    [{ ...state, playing: false }],
  ])
  expect(remote.volume.mock.calls).toEqual([[0, true]])
  expect(fake.currentTime, 'the element’s position is unchanged').toBe(0)
})
