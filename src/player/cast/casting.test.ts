/*
 * Exercises casting through the player hooks and the web adapter, with a fake video element and a
 * fake cast device. `setUpCast` renders the hooks, installs the device and returns handles to both
 * sides, so a test can act as the viewer or as the TV and compare what the two show. Time is
 * simulated: nothing that waits for a timer goes on until `wait` advances the clock. The picker
 * test calls the adapter directly for some steps, and the queue test for its commands, to see the
 * code of a rejected request.
 */
import { installCastDevice } from '@site/external-services/google-cast'
import { act, useEffect } from 'react'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { toast } from '@/shared/ui/toasts/toast'
import { FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerMediaSource } from '../common/player-media'
import { useMediaBinding } from '../media/media-bindings'
import { usePlayerMedia } from '../media/use-player-media'
import { useCastSession } from './use-cast-session'
import { castWindow } from './web/cast-sdk'
import { webCastAdapter } from './web/web-cast-adapter'

// The tests emit the element's media events themselves.
vi.mock('../media/load-hls', () => ({ loadHls: () => new Promise(() => {}) }))

/**
 * Each string closes the quote that the template opens, so the first line ends in `NAME="Голос
 * прибоя", LANGUAGE="ru"`.
 */
const playlist = ['Голос прибоя", LANGUAGE="ru"', 'Оригинал", LANGUAGE="ja"']
  .map((dub) => `#EXT-X-MEDIA:TYPE=AUDIO,NAME="${dub}`)
  .join('\n')
/**
 * Names and languages have to agree with the playlist above, because a dub is known to both the
 * player and the cast device.
 */
const audioTracks = [
  { id: 0, name: 'Голос прибоя', language: 'ru', isDefault: true },
  { id: 1, name: 'Оригинал', language: 'ja', isDefault: false },
]
const episode = (number: number): PlayerMediaSource => ({
  quality: '480',
  src: `/${number}.m3u8`,
  format: 'hls',
  hls: { level: 0, height: 480, audioTracks },
})

/**
 * The spies live as long as the module, so `beforeEach` has to clear the calls of the previous
 * test.
 */
const toastFailure = vi.spyOn(toast, 'error')
const toastInfo = vi.spyOn(toast, 'info')

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })
  // Any request is answered with the playlist. A new `Response` is made per call because a body
  // can be read only once.
  vi.stubGlobal('fetch', async () => new Response(playlist))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  for (const show of [toastFailure, toastInfo]) show.mockReset().mockReturnValue('')
})
afterEach(() => vi.useRealTimers())

/**
 * The async variant also lets promise callbacks run between timers, and `act` applies the
 * resulting React updates before the assertions.
 */
const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

type MediaInput = Parameters<typeof usePlayerMedia>[0]

interface PlayerInput extends MediaInput {
  watchParty: boolean
  onEpisodeEnded: () => void
}

function usePlayer({ watchParty, onEpisodeEnded, ...input }: PlayerInput) {
  const { videoElement: video } = input
  const binding = useMediaBinding(video)
  const media = usePlayerMedia(input)
  // An ended state without a known duration doesn't count as the end of an episode.
  const hasEnded = media.isEnded && media.duration > 0
  useEffect(() => {
    // Runs again if the callback changes while `hasEnded` holds, so the tests pass one stable
    // mock.
    if (hasEnded) onEpisodeEnded()
  }, [hasEnded, onEpisodeEnded])
  // A new object on every render, which lets a test detect a render by comparing identity.
  return {
    media,
    cast: useCastSession(webCastAdapter, video, binding, watchParty),
  }
}

/** A player of a 100-second stream at 40 seconds, and a cast device that isn't connected. */
async function setUpCast({ watchParty = false } = {}) {
  const fake = new FakeVideo()
  const video = fake as unknown as HTMLVideoElement
  const onEpisodeEnded = vi.fn()
  const input: PlayerInput = {
    videoElement: video,
    videoRef: { current: video },
    currentSource: episode(1),
    pendingSeekRef: createPendingSeek(),
    currentPositionRef: { current: null },
    selectedAudioTrack: 1,
    sourceId: 'first',
    selection: null,
    playbackRate: 1,
    watchParty,
    onEpisodeEnded,
  }
  const { result, rerender, unmount } = await renderHook(usePlayer, input)
  // The first test also unmounts by itself, so `unmount` has to tolerate a second call.
  onTestFinished(unmount)
  const { session, context, takeOver } = installCastDevice(castWindow())
  // The element must be playing before casting starts, since the cast device takes over its
  // position and its playing state.
  await act(async () => {
    fake.loadMetadata(100)
    fake.moveTo(40)
    await fake.play()
  })
  return {
    fake,
    session,
    context,
    takeOver,
    onEpisodeEnded,
    unmount,
    player: result,
    // Changes are merged into the initial input, not into the previous one. A test that moves to
    // another episode therefore has to repeat `sourceId` in each call.
    change: (part: Partial<typeof input>) => rerender({ ...input, ...part }),
    /** What the cast device plays. */
    screen() {
      // Read anew on each call, because the session's media can be replaced or removed. Without
      // media the time is -1.
      const { media } = session
      const address = (media?.media as { contentId?: string } | undefined)?.contentId
      return {
        address,
        dub: media?.activeTrackIds,
        state: media?.playerState,
        time: Math.round(media?.getEstimatedTime() ?? -1),
      }
    },
    async start() {
      await act(async () => result().cast.start())
      // About one of these two seconds passes before the device plays, so a start at 40 leaves it
      // at 41.
      await wait(2)
    },
  }
}

test('casting continues at the viewer’s position, in their dub, and follows their commands', async () => {
  const { fake, player, session, screen, start, unmount } = await setUpCast()
  await start()
  const address = 'https://vantik.example/1.m3u8'
  expect(screen()).toEqual({ address, dub: [1], state: 'PLAYING', time: 41 })
  // Starting the element during a cast must be undone by the session's `play` listener, which
  // pauses it again.
  await act(() => fake.play())
  expect(player().cast.connected).toBe(true)
  expect(fake.paused, 'only the cast device plays').toBe(true)
  expect(player().media).toMatchObject({ isPlaying: true, isBuffering: false, duration: 100 })
  const drawn = player()
  await wait(5)
  expect(player(), 'the clock advances without re-rendering the player').toBe(drawn)

  // Both commands are issued before the device confirms the first. The device executes only the
  // newest one, so the pause has to carry position 70 with it, or the seek would be lost.
  await act(async () => {
    player().media.handleSeek(70)
    player().media.togglePlayback()
  })
  await wait(1)
  expect(screen(), 'the pause includes the pending seek').toMatchObject({
    state: 'PAUSED',
    time: 70,
  })
  // The player has to learn from the device's state that it plays again. Otherwise the toggle
  // would send another play command instead of a pause.
  await act(async () => session.media?.turn('PLAYING'))
  await act(async () => player().media.togglePlayback())
  await wait(1)
  expect(screen(), 'it had been started with the TV’s remote control').toMatchObject({
    state: 'PAUSED',
    time: 70,
  })
  await unmount()
  expect(session.state, 'casting stops when the player unmounts').toBe('SESSION_ENDED')
})

test('quick seeks add up on a slow cast device, and the displayed time doesn’t jump back', async () => {
  const { fake, player, session, screen, start } = await setUpCast()
  await start()
  const { media } = session
  if (!media) throw new Error('Nothing is on')
  const { seek } = media
  // `seek` is taken out first, so that the replacement calls the original method and not itself.
  // Each seek now reaches the device 0.7 seconds late.
  media.seek = (...request) => void setTimeout(() => seek.apply(media, request), 700)
  const shownTime = () => Math.round(player().media.clock.read().currentTime)
  // Each skip has to start from the expected position, not from the one the device reports: 41 + 4
  // × 10 = 81. Starting from the reported position would end near 51.
  await act(async () => {
    for (let step = 0; step < 4; step += 1) player().media.skip(10)
  })
  expect(shownTime()).toBe(81)
  // Still short of the 0.7-second delay, so the device is on its old position while the player
  // already shows the new one.
  await wait(0.6)
  expect(screen().time, 'it hasn’t responded yet').toBeLessThan(45)
  expect(shownTime()).toBe(81)
  await wait(1)
  expect(screen().time).toBe(82)

  fake.playbackRate = 1.5
  await act(async () => fake.emit('ratechange'))
  // Short enough to fall within the reload, when the device reports no duration. The session keeps
  // the last known 100, without which the displayed time would be lost as well.
  await wait(0.2)
  expect(player().media.duration, 'it reloads the video').toBe(100)
  expect(shownTime()).toBe(82)
})

test('the next episode plays on the cast device, too', async () => {
  const { player, screen, start, change, onEpisodeEnded } = await setUpCast()
  await start()
  // From 41 there are 59 seconds left, so the episode ends within this wait.
  await wait(70)
  expect(onEpisodeEnded).toHaveBeenCalledTimes(1)
  expect(player().media.isEnded).toBe(true)
  expect(player().media.clock.read().currentTime).toBe(100)
  await act(async () => player().media.togglePlayback())
  await wait(1)
  expect(screen(), 'it can be replayed').toMatchObject({ state: 'PLAYING', time: 1 })

  // The next episode is known but has no source yet. The device is suspended and the session stays
  // open, so the viewer needn't pick the TV again.
  await change({ currentSource: null, sourceId: 'second' })
  await wait(1)
  expect(screen().state).toBe('IDLE')
  expect(player().cast.connected).toBe(true)
  await change({ currentSource: episode(2), sourceId: 'second' })
  await wait(2)
  expect(screen()).toMatchObject({ address: 'https://vantik.example/2.m3u8', state: 'PLAYING' })

  // Pauses episode 2, so that episode 3 has to be loaded with the playing state kept from before.
  await act(async () => player().media.togglePlayback())
  await wait(1)
  await change({ currentSource: episode(3), sourceId: 'third' })
  await wait(2)
  expect(screen(), 'a paused player stays paused').toMatchObject({ state: 'PAUSED' })
})

type CastSetup = Awaited<ReturnType<typeof setUpCast>>

// Columns: what happens, the action, the expected toast or null, and the element's state
// afterwards. An error reported in the device's state leaves the element paused. A rejected dub or
// speed command disconnects as well, but playback goes on here.
test.each<
  [string, (setup: CastSetup) => unknown, string | null, { time: number; paused: boolean }]
>([
  [
    'the viewer disconnects',
    ({ player }) => player().cast.disconnect(),
    null,
    { time: 51, paused: false },
  ],
  [
    'the viewer disconnects during a seek',
    ({ player }) => {
      player().media.handleSeek(80)
      // The seek is still unconfirmed, so the device's last position would be about 51. The
      // position of the pending seek takes precedence.
      player().cast.disconnect()
    },
    null,
    { time: 80, paused: false },
  ],
  [
    'the cast device is switched off',
    ({ session }) => session.endSession(),
    null,
    { time: 51, paused: false },
  ],
  [
    'the cast device fails',
    ({ session }) => session.media?.end('ERROR'),
    'Телевизор не смог открыть этот источник видео. Выберите другой источник.',
    { time: 51, paused: true },
  ],
  [
    'another phone casts its own video',
    ({ takeOver }) => takeOver(),
    'Телевизор занят другим устройством. Просмотр возвращён на это устройство.',
    { time: 51, paused: true },
  ],
  [
    'the cast device lacks the dub',
    ({ session, change }) => {
      // Removes the first track, the one that the player then asks for with `selectedAudioTrack:
      // 0`.
      session.media?.media.tracks?.shift()
      return change({ selectedAudioTrack: 0 })
    },
    'На телевизоре недоступна выбранная озвучка. Выберите другой источник.',
    { time: 51, paused: false },
  ],
  [
    'the cast device doesn’t support the playback rate',
    ({ session, fake }) => {
      const { loadMedia } = session
      // The device accepts the request but plays at normal speed, so the mismatch shows only in
      // the loaded media. The original function is kept above to avoid recursion.
      session.loadMedia = (request) => loadMedia({ ...request, playbackRate: 1 })
      fake.playbackRate = 1.5
      fake.emit('ratechange')
    },
    'Телевизор не поддерживает выбранную скорость. Измените скорость в плеере.',
    { time: 51, paused: false },
  ],
])('when %s, playback returns to this device', async (_when, end, failure, here) => {
  const setup = await setUpCast()
  await setup.start()
  // The device is at 41 after the start, and 10 seconds later at the 51 that most rows expect.
  await wait(10)
  // The action isn't awaited because it may depend on timers that only the next `wait` advances.
  // Those two seconds are less than the disconnect timeout, so the timeout can't be what brings
  // playback back.
  await act(async () => void end(setup))
  await wait(2)
  const { fake, player } = setup
  expect({ time: Math.round(fake.currentTime), paused: fake.paused }).toEqual(here)
  // Comparing the whole list also shows that a failure is reported only once.
  expect(toastFailure.mock.calls.map(([text]) => text)).toEqual(failure ? [failure] : [])
  expect(player().cast).toMatchObject({ connected: false, disconnecting: false })
})

test('the cast device uses the last playback rate after quick changes', async () => {
  const { fake, player, session, start } = await setUpCast()
  await start()
  const choose = async (playbackRate: number) => {
    fake.playbackRate = playbackRate
    await act(async () => fake.emit('ratechange'))
  }
  // No time passes between the two choices, so the second arrives while the first is unfinished.
  // It must not be dropped for being equal to the speed the device started with.
  await choose(2)
  await choose(1)
  await wait(2)
  expect(session.media?.playbackRate).toBe(1)
  await choose(1.5)
  // The pause follows before 1.5 is confirmed, so it has to carry the new speed along.
  await act(async () => player().media.togglePlayback())
  await wait(2)
  expect(session.media).toMatchObject({ playbackRate: 1.5, playerState: 'PAUSED' })
})

test('disconnecting from a device that doesn’t respond times out after three seconds', async () => {
  const { fake, player, start } = await setUpCast()
  await start()
  const { disconnect } = webCastAdapter
  // The session really ends, but the caller's promise never settles. Only one call is replaced;
  // later ones reach the real method.
  vi.spyOn(webCastAdapter, 'disconnect').mockImplementationOnce((request) => {
    void disconnect(request)
    return new Promise(() => {})
  })
  await act(async () => player().cast.disconnect())
  // This wait and the next, 2.9 and 3.1 seconds in total, enclose the timeout.
  await wait(2.9)
  expect(player().cast.disconnecting).toBe(true)
  await wait(0.2)
  expect(player().cast).toMatchObject({ connected: false, disconnecting: false })
  expect(fake.paused).toBe(false)
})

test('in a watch room, casting neither starts nor resumes playback by itself', async () => {
  const { fake, session, screen, player, start } = await setUpCast({ watchParty: true })
  await start()
  // In a watch room the session loads the video without sending a play command, so the device
  // stays at 40 although the element was playing.
  expect(screen()).toMatchObject({ state: 'PAUSED', time: 40 })
  // The device has to be playing here. Otherwise the element would stay paused even without the
  // rule for watch rooms.
  await act(async () => session.media?.turn('PLAYING'))
  await act(async () => player().cast.disconnect())
  expect(fake.paused).toBe(true)
})

test('after casting, blocked autoplay shows a hint to press play', async () => {
  const { fake, player, start } = await setUpCast()
  await start()
  // Replaced only after the start, because `setUpCast` needs a working `play`. Browsers reject
  // with this error name when autoplay is blocked.
  fake.play = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  await act(async () => player().cast.disconnect())
  const hint = 'Нажмите «Воспроизвести», чтобы продолжить на этом устройстве.'
  expect(toastInfo.mock.calls).toEqual([[hint]])
})

test('only one device picker opens at a time, and cancelling it is no error', async () => {
  const { context, fake, player, session } = await setUpCast()
  // Yields the error code as a plain value, so that refusals can be compared like results.
  const connect = (operationId: string) =>
    webCastAdapter.connect({ operationId }).then(
      () => 'connected',
      ({ code }) => code,
    )
  // No `wait` follows, so the request for a device is still open when the second one is made.
  await act(async () => player().cast.start())
  expect(player().cast.pending).toBe(true)
  expect(await connect('another')).toBe('busy')
  // Giving up while the request is open must not leave a session running on the TV, which is why
  // its state is checked a second later.
  await act(async () => player().cast.disconnect())
  await wait(1)
  expect(session.state).toBe('SESSION_ENDED')
  expect(player().cast.pending).toBe(false)
  expect(fake.paused, 'the video plays on here').toBe(false)

  // Refusals come both as plain strings and as objects with a `code`. A code without a meaning of
  // its own here, such as `timeout`, becomes the general `connect`.
  for (const [refusal, code] of [
    ['cancel', 'cancelled'],
    ['receiver_unavailable', 'receiver'],
    [{ code: 'timeout' }, 'connect'],
  ]) {
    context.requestSession = () => Promise.reject(refusal)
    expect(await connect('refused')).toBe(code)
  }
  expect(toastFailure).not.toHaveBeenCalled()
})

test('only the newest of several queued commands is executed', async () => {
  const { session, screen } = await setUpCast()
  const ids = { operationId: 'operation', resourceId: 'film' }
  const media = {
    url: 'https://vantik.example/1.mp4',
    title: '',
    contentType: 'video/mp4' as const,
    audioTrack: null,
  }
  // Awaiting this at once would hang, because the connection needs the clock to advance first.
  const connected = webCastAdapter.connect(ids)
  await wait(1)
  await connected
  const outcomes: string[] = []
  // Records outcomes in the order in which they settle, and handles rejections so that a
  // superseded command doesn't fail the test run.
  const note = (name: string, command: Promise<void>) =>
    command.then(
      () => outcomes.push(name),
      ({ code }) => outcomes.push(`${name}: ${code}`),
    )
  const state = { position: 20, playing: true, playbackRate: 1.5, seek: true }
  // The four requests are made without waiting. The load has to finish first, and by then the seek
  // has superseded the two commands before it.
  void note('load', webCastAdapter.load({ ...ids, ...media, position: 20, playbackRate: 1.5 }))
  void note('play', webCastAdapter.apply({ ...ids, ...state, seek: false }))
  void note('pause', webCastAdapter.apply({ ...ids, ...state, playing: false }))
  void note('seek', webCastAdapter.apply({ ...ids, ...state, position: 30 }))
  await wait(0.7)
  expect(outcomes).toEqual(['load', 'play: cancelled', 'pause: cancelled', 'seek'])
  // The position counts from the moment of the request: 30 + 0.7 × 1.5 = 31.05, rounded to 31.
  expect(screen(), 'the position includes the time spent waiting').toMatchObject({ time: 31 })

  // With the media gone, a command for `film` has nothing to act on and must fail, not control
  // whatever is loaded instead.
  session.media = null
  void note('play', webCastAdapter.apply({ ...ids, ...state }))
  await wait(1)
  expect(outcomes.at(-1), 'another sender’s media is loaded').toBe('play: media')
  await webCastAdapter.disconnect(ids)
  // The operation ended with the disconnect, so a late load is cancelled and can't start playback
  // again.
  void note('load', webCastAdapter.load({ ...ids, ...media, position: 0, playbackRate: 1 }))
  await wait(1)
  expect(outcomes.at(-1)).toBe('load: cancelled')
})
