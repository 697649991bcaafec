/*
 * Tests the room's sync and commands together by rendering `useWatchRoomPlayerCommands` with a
 * fake video and a hand-made player. `enterRoom` mounts the hook with a first room state,
 * `updateRoom` plays the part of the server by passing the next one, and `actions` collects what
 * the player sends back. Sent actions don't change the room by themselves, so a test has to supply
 * the room's answer. Time stands still unless a test moves `now`, which makes the room's position
 * predictable.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sampleRoomState } from '@/shared/contracts/watch-room-sample'
import type { WatchPlaybackAction } from '@/shared/contracts/watch-rooms.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { bindVideo, FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerMediaSource, RemoteCommand, RemotePlayback } from '../common/player-media'
import { sampleRelease } from '../dubs/catalog-sample'
import { getMediaBinding } from '../media/media-bindings'
import { setRemotePlayback } from '../media/remote-playbacks'
import { type RoomPlayer, shownPlayback } from './room-player'
import { useWatchRoomPlayerCommands } from './use-watch-room-player-commands'
import type { WatchPartyConfig, WatchRemoteState } from './watch-party'

const selection = { source_id: 'a', season_number: '1', episode_number: '1' }
/**
 * Received at time 0 at position 100, so a playing room stands at 100 plus `now` in seconds, times
 * the playback rate.
 */
const paused: WatchRemoteState = {
  ...sampleRoomState({ selection, current_time_seconds: 100, version: 1, timeline_revision: 1 }),
  receivedAt: 0,
}
/**
 * Both flags are set. Tests that need a waiting room turn only `is_playing` off again, so that the
 * intent to play remains.
 */
const playing = { ...paused, is_playing: true, playback_intent_playing: true }
const source: PlayerMediaSource = { quality: '720', src: '/a.mp4', format: 'mp4', hls: null }

let now: number
beforeEach(() => {
  now = 0
  // Both clocks are replaced, because the room's position is counted by `Date.now()` and other
  // code may read `performance.now()`.
  for (const clock of [performance, Date]) vi.spyOn(clock, 'now').mockImplementation(() => now)
})
afterEach(() => vi.restoreAllMocks())

/** A player with the room's episode loaded, and the actions that it sends to the room. */
async function enterRoom(state: WatchRemoteState, isLoaded = true) {
  const fake = new FakeVideo()
  // The length of 1420 s is what the limits in the tests below refer to. Without metadata the
  // video counts as still loading.
  if (isLoaded) fake.loadMetadata(1420)
  const video = fake as unknown as HTMLVideoElement
  bindVideo(fake, 'a', source)
  const actions: WatchPlaybackAction[] = []
  /** Requests that the room hasn't answered yet. */
  const requestedPositions: number[] = []
  const pendingSeekRef = createPendingSeek()
  const setPlaybackRate = vi.fn()
  const playerIn = (pendingRemoteState: WatchRemoteState | null, change = {}) =>
    ({
      provider: 'kodik',
      video,
      setPlaybackRate,
      party: {
        watched: paused,
        pendingRemoteState,
        currentUserId: 'mika',
        // `push` returns the new length, so the command is reported as sent each time.
        onPlaybackCommand: (action: WatchPlaybackAction) => actions.push(action) > 0,
        // The latest request wins. The list stays empty unless a test fills it, as nothing here
        // records requests automatically.
        getRequestedPosition: () => requestedPositions.at(-1) ?? null,
      },
      catalog: {
        translations: [sampleRelease('Сова', '1/1:a 1/2:b')],
        selectedTranslation: 0,
        currentEpisode: { source_id: 'a' },
        currentSource: source,
        loadingSources: false,
        sourcesError: false,
        roomSourceStatus: null,
        // Has no `source_id`, so it differs from the room's `a` and counts as another dub. One
        // test replaces it to choose the room's own dub.
        prepareTranslationSelection: () => ({ source_token: 'token' }),
        pendingSeekRef,
      },
      media: {
        duration: fake.duration || 0,
        isBuffering: false,
        videoError: false,
        resumeProblem: null,
        refresh: vi.fn(),
        // Stands in for the real seek: moves the video to the pending position at once and clears
        // it. With nothing pending it writes the current time back, which matters to tests that
        // watch for writes.
        applyPendingSeek() {
          fake.currentTime = pendingSeekRef.current ?? fake.currentTime
          pendingSeekRef.applied()
          return true
        },
      },
      ...change,
    }) as unknown as RoomPlayer
  const hook = await renderHook(useWatchRoomPlayerCommands, playerIn(state))
  // Each call builds a new player and room object, so the sync effect runs again even if the
  // state's values are equal.
  const updateRoom = (next: WatchRemoteState | null) => hook.rerender(playerIn(next))
  return {
    ...hook,
    updateRoom,
    playerIn,
    fake,
    actions,
    requestedPositions,
    pendingSeekRef,
    setPlaybackRate,
  }
}

test('the video seeks to the room’s current position, and to the exact one when the room pauses', async () => {
  now = 2000
  const { fake, updateRoom, setPlaybackRate } = await enterRoom({ ...playing, playback_rate: 1.5 })
  // 100 + 2 s × 1.5 = 103. The video was at 0, too far behind to catch up by playing.
  expect(fake).toMatchObject({ currentTime: 103, paused: false })
  expect(setPlaybackRate).toHaveBeenCalledWith(1.5)
  fake.currentTime = 104
  // The video is 1 s off, more than the tolerance of 0.5, and the room has just paused, so it
  // seeks.
  await updateRoom({ ...paused, current_time_seconds: 105 })
  expect(fake).toMatchObject({ currentTime: 105, paused: true })
  // The room was already paused in the last applied state and the timeline is the same, so a drift
  // of 15 s is left alone.
  fake.currentTime = 90
  await updateRoom({ ...paused, current_time_seconds: 105, version: 2 })
  expect(fake.currentTime, 'the viewer’s own seek, during the same pause').toBe(90)
  // Playing again ends that pause, which lets the next one correct the position once more.
  await updateRoom({ ...playing, current_time_seconds: 105, version: 3 })
  await updateRoom({ ...paused, current_time_seconds: 106, version: 4 })
  expect(fake.currentTime).toBe(106)
  // A new timeline revision forces the correction although the room was paused before, too.
  await updateRoom({ ...paused, current_time_seconds: 20, timeline_revision: 2 })
  expect(fake.currentTime).toBe(20)
})

test('after a reconnect, a drift below half a second isn’t corrected', async () => {
  const { fake, updateRoom } = await enterRoom(paused)
  // A lost connection forgets the last applied state, so the next one is treated as a new timeline
  // and only the tolerance decides.
  await updateRoom(null)
  fake.currentTime = 100.4
  await updateRoom(paused)
  expect(fake.currentTime).toBe(100.4)
  await updateRoom(null)
  // From 100.4 to 103 is a drift of 2.6 s. A paused room offers no catching up, so the video
  // seeks.
  await updateRoom({ ...paused, current_time_seconds: 103 })
  expect(fake.currentTime).toBe(103)
})

test('a room past the end leaves the video there, and restarts it for everybody', async () => {
  const { fake, updateRoom, result, actions } = await enterRoom({
    ...playing,
    current_time_seconds: 9000,
  })
  // The position of 9000 is limited to 1420 - 0.2.
  expect(fake.currentTime, 'at its very end a stream has no frame').toBe(1419.8)
  fake.pause()
  fake.ended = true
  // The room still plays, but the video has ended, and calling `play` would restart it for this
  // viewer alone.
  await updateRoom({ ...playing, current_time_seconds: 9000, version: 2 })
  expect(fake.paused).toBe(true)
  // An ended video can't be resumed locally, so the press falls through to the room and restarts
  // it from 0.
  result().sendTogglePlaybackCommand?.()
  expect(actions).toMatchObject([{ current_time_seconds: 0, is_playing: true }])
})

test('another dub continues at the room’s position, and starts over after the end', async () => {
  const { result, playerIn, rerender, actions, fake } = await enterRoom(playing)
  const requestedPositions = () =>
    actions.flatMap((action) =>
      action.type === 'select_source' ? [action.current_time_seconds] : [],
    )
  now = 2000
  result().setSelectedTranslation(1)
  fake.ended = true
  result().setSelectedTranslation(1)
  result().selectEpisodeInSeason(0, 0)
  // The first is 100 + 2 s. The other two come after the end: another dub starts over, and so does
  // choosing the same episode again.
  expect(requestedPositions()).toEqual([102, 0, 0])

  const player = playerIn(playing)
  // Now the chosen dub has the room's own `source_id`, so the count stays at three.
  player.catalog.prepareTranslationSelection = () => ({ source_id: 'a' }) as never
  await rerender(player)
  result().setSelectedTranslation(0)
  expect(requestedPositions(), 'switching back to the room’s dub sends nothing').toHaveLength(3)
})

test('a position beyond the end of a shorter dub isn’t clamped', async () => {
  const { updateRoom, fake } = await enterRoom(paused)
  // Only the season changes. That is enough for the sync to see another episode while the loaded
  // source stays the same.
  const otherDub = { ...selection, season_number: '2' }
  await updateRoom({
    ...paused,
    selection: otherDub,
    current_time_seconds: 2000,
    timeline_revision: 2,
  })
  // For the same episode it would be 1419.8. After a change of episode the limit is left out, so
  // that the mismatch stays visible.
  expect(fake.currentTime, 'the viewers have to decide').toBe(2000)
})

test('the position is pending until the video has loaded, and the room waits for it', async () => {
  const { pendingSeekRef, actions, updateRoom, playerIn, rerender, fake } = await enterRoom(
    playing,
    false,
  )
  // Without metadata there is nothing to seek yet. A gap of 100 s is too large to catch up, so the
  // target is kept for later.
  expect(pendingSeekRef.current).toBe(100)
  expect(actions).toMatchObject([{ type: 'buffering', is_buffering: true, selection }])
  const waiting = { ...playing, is_playing: false, buffering_user_ids: ['mika'] }
  await updateRoom(waiting)
  // The room has taken over the report and lists this viewer, so it isn't sent again.
  expect(actions).toHaveLength(1)
  fake.loadMetadata(1420)
  fake.seeking = true
  await rerender(playerIn(waiting))
  expect(actions, 'still seeking').toHaveLength(1)
  fake.seeking = false
  // Metadata alone doesn't end the wait. The report is withdrawn once the seek has finished and
  // the event makes the hook look again.
  await act(async () => fake.emit('seeked'))
  expect(actions).toMatchObject([{}, { type: 'buffering', is_buffering: false }])
})

test('an episode that the room has just started plays from its start, without a seek', async () => {
  const started = { ...playing, current_time_seconds: 0.1 }
  const { pendingSeekRef, playerIn, rerender, fake } = await enterRoom(started, false)
  // A gap of 0.1 s is within the tolerance, so no seek is stored.
  expect(pendingSeekRef.current).toBe(null)
  const setCurrentTime = vi.fn()
  fake.loadMetadata(1420)
  // The setter is watched instead of the value, because even a write of the same time would be a
  // seek.
  Object.defineProperty(fake, 'currentTime', { get: () => 0, set: setCurrentTime })
  const player = playerIn(started)
  // The default helper writes `currentTime` even with nothing pending, which would trip the
  // watched setter. This one merely reports whether a seek is left.
  player.media.applyPendingSeek = () => pendingSeekRef.current === null
  await rerender(player)
  expect(fake.paused).toBe(false)
  expect(setCurrentTime).not.toHaveBeenCalled()
})

test('a video that waits for a viewer is shown as playing, and as buffering to that viewer', () => {
  const shown = (state: WatchRemoteState, resumeProblem: object | null = null) => {
    const party = { pendingRemoteState: state, currentUserId: 'mika' } as WatchPartyConfig
    const media = { isPlaying: false, isBuffering: false, resumeProblem } as RoomPlayer['media']
    return shownPlayback({ party, media })
  }
  // The room means to play but stands still for somebody who is buffering.
  const waiting = { ...playing, is_playing: false }
  const idle = { isPlaying: false, isBuffering: false }
  // Another viewer is buffering, so this one sees a playing video without a spinner; the next case
  // adds their own id and the spinner appears.
  expect(shown({ ...waiting, buffering_user_ids: ['rin'] })).toEqual({ ...idle, isPlaying: true })
  const forBoth = { ...waiting, buffering_user_ids: ['rin', 'mika'] }
  expect(shown(forBoth)).toEqual({ isPlaying: true, isBuffering: true })
  expect(shown(forBoth, { reason: 'outside-duration' }), 'the viewer has to decide').toEqual(idle)
  // Being listed as buffering doesn't count while the room isn't meant to play.
  expect(shown({ ...paused, buffering_user_ids: ['mika'] })).toEqual(idle)
  // The room plays and waits for nobody, so a video that stands still is shown as paused and can
  // be started.
  expect(shown(playing), 'autoplay was blocked').toEqual(idle)
})

test('a stalled video is reported as buffering even while the room pauses it', async () => {
  const { actions, updateRoom, fake } = await enterRoom(playing)
  await act(async () => fake.emit('waiting'))
  expect(actions, 'a fully buffered video isn’t buffering').toEqual([])
  // The video is at 100, so 1 s is left in the buffer. Now the same event counts.
  fake.bufferedEnd = 101
  await act(async () => fake.emit('waiting'))
  await updateRoom({ ...playing, is_playing: false, buffering_user_ids: ['mika'] })
  expect(fake.paused).toBe(true)
  // The pause by the room must not withdraw the report, or the room would start again before this
  // viewer has data.
  expect(actions).toMatchObject([{ is_buffering: true }])
  await act(async () => fake.emit('canplay'))
  expect(actions).toMatchObject([{}, { is_buffering: false }])
  await updateRoom({ ...playing, version: 3 })
  // A null `bufferedEnd` stands for a fully buffered video in this fake. The seek alone causes the
  // third report.
  Object.assign(fake, { bufferedEnd: null, seeking: true })
  await act(async () => fake.emit('waiting'))
  expect(actions.slice(2), 'seeking').toMatchObject([{ is_buffering: true }])
})

test.each([
  ['has buffered a few seconds', { bufferedEnd: 103 }],
  ['has buffered everything, although Safari reports no future data', { readyState: 2 }],
])(
  'an empty buffer is detected before the browser fires "waiting", until the video %s',
  async (_, ready) => {
    // Switched back at the end of the test, because `restoreAllMocks` doesn't restore the timers.
    vi.useFakeTimers()
    const { actions, updateRoom, fake } = await enterRoom(playing)
    fake.bufferedEnd = 101
    // No event is emitted here, so the report has to come from a timer.
    await act(async () => vi.advanceTimersByTime(250))
    expect(actions).toMatchObject([{ is_buffering: true }])
    await updateRoom({ ...playing, is_playing: false, buffering_user_ids: ['mika'] })
    // The null is the default that a row may override: the first row leaves 3 s of buffer ahead of
    // 100, the second a fully buffered video with a low `readyState`.
    Object.assign(fake, { bufferedEnd: null }, ready)
    await act(async () => vi.advanceTimersByTime(250))
    expect(actions).toMatchObject([{}, { is_buffering: false }])
    vi.useRealTimers()
  },
)

test('a stream that starts slightly after 0 isn’t buffering there', async () => {
  vi.useFakeTimers()
  const { actions, fake } = await enterRoom({ ...playing, current_time_seconds: 0 })
  // The video stands at 0, just before its first buffered moment. Twice the 250 ms that reveal an
  // empty buffer above pass without a report.
  fake.bufferedStart = 0.08
  await act(async () => vi.advanceTimersByTime(500))
  expect(actions).toEqual([])
  vi.useRealTimers()
})

test('a late video catches up by playing while the room waits for it', async () => {
  const { actions, updateRoom, fake } = await enterRoom(playing)
  const waiting = { ...playing, is_playing: false, current_time_seconds: 102 }
  // The room stopped at 102 for somebody else while this video is at 100. A gap of 2 s lies
  // between 0.5 and 3, so it plays on and asks the room to wait for it, too.
  await updateRoom({ ...waiting, buffering_user_ids: ['rin'] })
  expect(fake).toMatchObject({ currentTime: 100, paused: false })
  expect(actions).toMatchObject([{ is_buffering: true }])
  await updateRoom({ ...waiting, buffering_user_ids: ['mika'] })
  // Only 0.2 s is missing, below the tolerance, but a video that is already catching up goes on
  // until the gap is closed.
  await act(async () => fake.moveTo(101.8))
  expect(fake.paused).toBe(false)
  await act(async () => fake.moveTo(102))
  expect(fake.paused).toBe(true)
  expect(actions).toMatchObject([{}, { is_buffering: false }])
})

test.each([
  ['plays it from its start while the room waits', true],
  ['isn’t waited for if autoplay is blocked', false],
])('a viewer who loads the video after the room has started it %s', async (_, mayPlay) => {
  vi.spyOn(toast, 'error').mockReturnValue('')
  const started = { ...playing, current_time_seconds: 0 }
  const { actions, updateRoom, playerIn, rerender, fake } = await enterRoom(started, false)
  const waiting = { ...started, is_playing: false, buffering_user_ids: ['mika'] }
  // The room has moved on to 1.7 s during loading. As this video is still at 0, it may play the
  // missed part, so no seek is stored.
  await updateRoom({ ...waiting, current_time_seconds: 1.7 })
  // Must be in place before the metadata loads, since the next render tries to start the video.
  if (!mayPlay) vi.spyOn(fake, 'play').mockRejectedValue(new DOMException('', 'NotAllowedError'))
  fake.loadMetadata(1420)
  await rerender(playerIn({ ...waiting, current_time_seconds: 1.7 }))
  expect(fake).toMatchObject({ currentTime: 0, paused: !mayPlay })
  // With autoplay blocked, the report is withdrawn at once, so the others don't wait for a viewer
  // who can't start.
  expect(actions).toHaveLength(mayPlay ? 1 : 2)
  await act(async () => fake.moveTo(1.7))
  expect(fake.paused).toBe(true)
  // Both cases end with the same two reports; only the moment of the second differs.
  expect(actions).toMatchObject([{ is_buffering: true }, { is_buffering: false }])
})

test('a suspended device seeks to the room’s position, one that is a little late doesn’t', async () => {
  const { actions, fake } = await enterRoom(playing)
  // The room is at 104 and the video reaches 102. A lag of 2 s is below the limit of 3 for a
  // suspended device, so it is left alone.
  now = 4000
  await act(async () => fake.moveTo(102))
  expect(fake.currentTime).toBe(102)
  // The room is at 134 and the video at 102.2, so it is 31.8 s behind and seeks.
  now = 34_000
  await act(async () => fake.moveTo(102.2))
  expect(fake.currentTime).toBe(134)
  expect(actions).toEqual([])
})

test('a rejected report is repeated immediately, one that another device contradicts is delayed', async () => {
  vi.useFakeTimers()
  // The room lists this viewer although the video is ready, so the hook contradicts it right away.
  const waitingForViewer = { ...playing, buffering_user_ids: ['mika'] }
  const { actions, updateRoom } = await enterRoom(waitingForViewer)
  expect(actions).toMatchObject([{ is_buffering: false }])
  // Still listed in the next state, so the report had no effect and is repeated.
  await updateRoom({ ...waitingForViewer, version: 2 })
  expect(actions).toMatchObject([{}, { is_buffering: false }])
  await updateRoom({ ...playing, version: 3 })
  // This time the room had accepted the report before listing the viewer again, as happens when a
  // second device of theirs buffers. Waiting 2 s keeps the two devices from answering each other
  // without pause.
  await updateRoom({ ...waitingForViewer, version: 4 })
  expect(actions).toHaveLength(2)
  now = 2000
  vi.advanceTimersByTime(2000)
  expect(actions).toMatchObject([{}, {}, { is_buffering: false }])
  vi.useRealTimers()
})

test('a cast device follows the room’s playback rate, too', async () => {
  const { fake, updateRoom } = await enterRoom(playing)
  const video = fake as unknown as HTMLVideoElement
  const applyRemote = vi.fn(async (_command: RemoteCommand) => {})
  const resource = { resourceId: 'film', duration: 1420 }
  const snapshot = { ...resource, ready: true, position: 100, paused: false, playbackRate: 1 }
  const remote = {
    binding: getMediaBinding(video),
    snapshot,
    receivedAt: 0,
    apply: applyRemote,
    getPendingPosition: () => null,
  }
  await act(async () => setRemotePlayback(video, remote as unknown as RemotePlayback))
  await updateRoom({ ...playing, version: 2 })
  await updateRoom({ ...playing, playback_rate: 1.5, version: 3 })
  // The cast resource is new to the sync, so the first command includes a seek. The second state
  // changes just the rate, and a seek would interrupt the device.
  expect(applyRemote.mock.calls).toEqual([
    [{ position: 100, playing: true, playbackRate: 1, seek: true }],
    [{ position: 100, playing: true, playbackRate: 1.5, seek: false }],
  ])
})

test('after blocked autoplay the viewer starts the video without affecting the room', async () => {
  const problem = vi.spyOn(toast, 'error').mockReturnValue('')
  const { updateRoom, result, fake, actions } = await enterRoom(paused)
  const play = vi.spyOn(fake, 'play').mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  await updateRoom(playing)
  await updateRoom({ ...playing, version: 2 })
  // The second state arrives for the same blocked video, so `play` isn't tried again.
  expect(play).toHaveBeenCalledTimes(1)
  expect(problem).toHaveBeenCalledWith(expect.any(String), { id: 'watch-autoplay' })
  now = 4000
  // The press lifts the block, seeks to 100 + 4 s and starts the video. As that was enough, no
  // command goes to the room.
  await act(async () => result().sendTogglePlaybackCommand?.())
  expect(fake).toMatchObject({ currentTime: 104, paused: false })
  expect(actions).toEqual([])
})

test('a viewer whose autoplay was blocked starts the paused room and their own video with one press', async () => {
  vi.spyOn(toast, 'error').mockReturnValue('')
  const { updateRoom, result, fake, actions } = await enterRoom(paused)
  vi.spyOn(fake, 'play').mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  await updateRoom(playing)
  await updateRoom({ ...paused, version: 2 })
  // The room is paused, so there is nothing to resume locally and the press goes to the room. It
  // lifts the block all the same, which lets the video start when the room answers.
  result().sendTogglePlaybackCommand?.()
  expect(actions).toMatchObject([{ is_playing: true }])
  await updateRoom({ ...playing, version: 3 })
  expect(fake.paused).toBe(false)
})

test('commands of a viewer who has fallen behind use the room’s position', async () => {
  vi.spyOn(toast, 'error').mockReturnValue('')
  const { updateRoom, result, fake, actions } = await enterRoom(paused)
  vi.spyOn(fake, 'play').mockRejectedValue(new DOMException('', 'NotAllowedError'))
  await updateRoom(playing)
  now = 20_000
  result().skip(10)
  result().setPlaybackRate(2)
  // The video is stuck at 100 while the room is at 120. The skip gives 130, and the change of rate
  // sends 120, so that it doesn't pull the others back.
  expect(actions).toMatchObject([130, 120].map((time) => ({ current_time_seconds: time })))
})

test('the room can be started before the video has loaded', async () => {
  const { result, actions } = await enterRoom(paused, false)
  result().sendTogglePlaybackCommand?.()
  // The video has no position of its own yet, so the room's is sent.
  expect(actions).toMatchObject([{ current_time_seconds: 100, is_playing: true }])
})

test('relative seeks apply to the whole room, and stay within the video', async () => {
  const { result, actions } = await enterRoom(paused)
  for (const seconds of [10, -200, 2000]) result().skip(seconds)
  // The room doesn't answer in between, so each skip starts from 100: 110, then -100 raised to 0,
  // then 2100 lowered to 1420.
  expect(actions).toMatchObject([110, 0, 1420].map((time) => ({ current_time_seconds: time })))
})

test('another dub of the episode starts at the room’s position', async () => {
  const { result, actions } = await enterRoom(paused)
  result().setSelectedTranslation(1)
  expect(actions).toMatchObject([{ type: 'select_source', current_time_seconds: 100 }])
})

test('quick seeks add up before the room responds, and a pause keeps their target', async () => {
  const { result, actions, requestedPositions, fake } = await enterRoom(paused)
  for (let step = 0; step < 3; step += 1) {
    result().skip(10)
    // Plays the part of the party, which remembers an unanswered request. Without it each skip
    // would start from 100 again and send 110.
    requestedPositions.push(
      actions.flatMap((one) => (one.type === 'playback' ? one.current_time_seconds : [])).at(-1) ??
        0,
    )
  }
  result().sendTogglePlaybackCommand?.()
  expect(actions).toMatchObject(
    [110, 120, 130, 130].map((time) => ({ current_time_seconds: time })),
  )
  // The commands only ask the room, so the video stays where it is until a new state arrives.
  expect(fake.currentTime).toBe(100)
})

test('the viewer’s commands are sent to the room', async () => {
  const { result, actions } = await enterRoom(paused)
  const { roomPlayback, ...commands } = result()
  commands.sendTogglePlaybackCommand?.()
  commands.setPlaybackRate(2)
  commands.handleSeek(30)
  commands.selectEpisodeInSeason(0, 1)
  // The room never answers here, so each command starts from the paused state: the rate of 2 and
  // the position of 30 don't carry over to later actions.
  expect(actions).toEqual([
    { type: 'playback', selection, current_time_seconds: 100, is_playing: true, playback_rate: 1 },
    { type: 'playback', selection, current_time_seconds: 100, is_playing: false, playback_rate: 2 },
    { type: 'playback', selection, current_time_seconds: 30, is_playing: false, playback_rate: 1 },
    {
      type: 'select_source',
      provider: 'kodik',
      source_token: expect.any(String),
      current_time_seconds: 0,
      is_playing: false,
      playback_rate: 1,
    },
  ])
  expect(() => commands.handleSeek(1421)).toThrow('Позиция просмотра превышает длительность видео')
  const other = { ...selection, episode_number: '2' }
  // The hold began on another episode, so it is refused without sending. The next line has the
  // right episode but a rate that isn't supported, which throws.
  expect(roomPlayback?.onFastForwardCommand(2, true, other, 40)).toBe(false)
  expect(() => roomPlayback?.onFastForwardCommand(3, true, selection, 40)).toThrow(RangeError)
})

test.each([
  ['interrupted by a connection loss', null],
  [
    'interrupted by another episode',
    { ...playing, selection: { ...selection, episode_number: '2' } },
  ],
])('a fast-forward %s restores the room’s playback rate', async (_, meanwhile) => {
  const { result, updateRoom, actions } = await enterRoom(playing)
  await updateRoom({ ...playing, playback_rate: 2 })
  // A null state stays null, as a lost connection; otherwise the other episode arrives still
  // fast-forwarding.
  await updateRoom(meanwhile && { ...meanwhile, playback_rate: 2 })
  actions.length = 0
  // While disconnected, the rate is only remembered, and the next room state sends it.
  result().roomPlayback?.onFastForwardEnd(1.25)
  if (!meanwhile) expect(actions, 'disconnected').toEqual([])
  await updateRoom({ ...(meanwhile ?? playing), playback_rate: 2 })
  // Searches the list instead of comparing it whole, because with another episode the command can
  // go out both at the end of the hold and on the next state.
  expect(actions.filter(({ type }) => type === 'playback')).toContainEqual(
    expect.objectContaining({ playback_rate: 1.25, is_playing: true }),
  )
  actions.length = 0
  // The room has left the fast-forward rate, which clears the remembered one. A later 2 is then
  // somebody's own choice and stays.
  await updateRoom({ ...playing, playback_rate: 1.25 })
  await updateRoom({ ...playing, playback_rate: 2 })
  expect(
    actions.filter(({ type }) => type === 'playback'),
    'only once',
  ).toEqual([])
})
