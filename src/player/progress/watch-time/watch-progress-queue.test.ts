/*
 * Checks when the watch progress queue opens a session, what it reports and how it recovers from
 * refusals. Fake timers move both the queue's timers and the simulated playback position, so each
 * report can be predicted to the second. A fake API records the requests, and its answer is
 * swapped between steps: first a session, then accepted or refused reports. Expected reports
 * therefore depend on the exact order of answers, events and elapsed time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WatchProgressReport } from '@/shared/contracts/watch-sessions.contract'
import { errorResponse, fakeApi } from '../../../../tests/support/unit/fake-api'
import { createWatchProgressQueue } from './watch-progress-queue'
import type { WatchSample } from './watch-sample'

const api = fakeApi()
beforeEach(() => {
  vi.useFakeTimers()
  // The first request of a queue opens a session, so this is the default answer; tests replace it
  // once the session is open.
  api.answer({ session_id: id, heartbeat_interval_seconds: 15 })
})
afterEach(() => {
  vi.useRealTimers()
})

const id = '0b0e6f5e-0000-0000-0000-00000000000a'
const accepted = {
  accepted_seconds: 1,
  total_watched_seconds: 1,
  is_completed: false,
  just_completed: false,
  experience_reward: null,
}
const refuse = (...reply: Parameters<typeof errorResponse>) =>
  api.answerBy(() => errorResponse(...reply))

/** The position advances with the clock; `video` sets whether it plays, and where. */
function startQueue() {
  // Tests change this object in place, and read sees the change at the next sample.
  const video = { playing: true, offset: 0 }
  const onProgress = vi.fn()
  const onError = vi.fn()
  const startedAt = performance.now()
  const read = (): WatchSample => ({
    current_time_seconds: video.offset + Math.round((performance.now() - startedAt) / 1000),
    duration_seconds: 1420,
    playback_rate: 1,
    is_playing: video.playing,
    event: 'heartbeat',
  })
  const source_id = `kodik:${'0f'.repeat(32)}`
  const episode = { anime_id: 5, provider: 'kodik' as const, source_id, episode_number: 7 }
  const identity = { user_id: id, ...episode }
  const queue = createWatchProgressQueue({ identity, read, onProgress, onError })
  return { queue, video, onProgress, onError }
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

/** The reports as "sequence event position", with "…" while paused. */
function reports(): string[] {
  // Requests that open sessions are left out, so the list holds progress reports only.
  return api.calls
    .filter(({ request }) => request === 'POST /me/watch-progress')
    .map(({ body }) => {
      const { sequence, event, current_time_seconds, is_playing } = body as WatchProgressReport
      return `${sequence} ${event} ${current_time_seconds}${is_playing ? '' : '…'}`
    })
}

test('the first playing sample opens the session; then changes and heartbeats are reported', async () => {
  const { queue, video } = startQueue()
  video.playing = false
  queue.send('play')
  queue.send('rate_change')
  await pass(1)
  expect(api.calls).toHaveLength(0)

  video.playing = true
  queue.send('play')
  // Passing zero seconds lets the pending request settle without moving the position.
  await pass(0)
  expect(api.calls).toHaveLength(1)
  api.answer(accepted)
  await pass(15)
  // The session opened at second 1, and the 15-second heartbeat follows at position 16.
  expect(reports()).toEqual(['1 heartbeat 16'])

  await pass(4)
  video.playing = false
  queue.send('pause')
  // The repeated pause adds no report, and no heartbeats follow during the next minute.
  queue.send('pause')
  await pass(60)
  expect(reports()).toEqual(['1 heartbeat 16', '2 pause 20…'])
})

test('watch time counts up to a seek, and several seeks are reported as one', async () => {
  const { queue, video } = startQueue()
  queue.send('play')
  await pass(0)
  api.answer(accepted)
  await pass(3)
  // Records position 3 before the jump. The pause report uses it, although the clock and the
  // offset already put the video beyond 100.
  queue.capture()
  video.playing = false
  for (const offset of [100, 200, 300]) {
    video.offset = offset
    queue.send('seek', false)
  }
  video.playing = true
  queue.send('seek')
  await pass(1)
  // The three offsets give one resync at the last of them: 300 plus the 3 seconds elapsed.
  expect(reports()).toEqual(['1 pause 3…', '2 resync 303'])
})

test('after a transient failure the report is retried, then the current state is sent', async () => {
  const { queue, video, onError } = startQueue()
  queue.send('play')
  await pass(0)
  refuse('INTERNAL_ERROR', 500)
  await pass(15)
  video.playing = false
  queue.send('pause')
  // The retry is due 15 seconds after the first attempt, so at second 29 there is still one
  // report, and the pause waits behind it.
  await pass(14)
  expect(reports()).toEqual(['1 heartbeat 15'])
  await pass(1)
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.anything(), false)
  // The refusal at second 45 asks for a wait of 40 seconds, which moves the next attempt to second
  // 85.
  refuse('RATE_LIMITED', 429, 40)
  await pass(15)
  api.answer(accepted)
  await pass(39)
  expect(reports()).toHaveLength(3)
  await pass(2)
  // Each retry repeats sequence 1 at position 15 unchanged. Only after it is accepted does
  // sequence 2 bring the current position and the pause.
  expect(reports()).toEqual([
    '1 heartbeat 15',
    '1 heartbeat 15',
    '1 heartbeat 15',
    '1 heartbeat 15',
    '2 resync 85…',
  ])
  expect(onError).toHaveBeenCalledTimes(1)
})

test('a disposed queue reports a pause and calls no more callbacks', async () => {
  const { queue, onProgress, onError } = startQueue()
  queue.send('play')
  await pass(0)
  api.answer(accepted)
  await pass(5)
  queue.capture()
  queue.dispose()
  await pass(60)
  // The sample still says playing, but disposal reports a pause at the captured position.
  expect(reports()).toEqual(['1 pause 5…'])
  expect(onProgress).not.toHaveBeenCalled()
  expect(onError).not.toHaveBeenCalled()
})

test('nothing more is sent after a permanent failure', async () => {
  const { queue, onError } = startQueue()
  queue.send('play')
  await pass(0)
  refuse('WATCH_PROGRESS_CONFLICT', 409)
  await pass(90)
  // Disposal normally sends a last pause, but not after a fatal error, so the count stays at one.
  queue.dispose()
  await pass(60)
  expect(reports()).toHaveLength(1)
  expect(onError).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ code: 'WATCH_PROGRESS_CONFLICT' }),
    true,
  )
})

const another = errorResponse('WATCH_SESSION_REPLACED', 409)
const nobody = errorResponse('UNAUTHORIZED', 401)

/** Sessions can always be opened; `server.reply` answers the reports. */
function startWithTurns() {
  const session = { session_id: id, heartbeat_interval_seconds: 15 }
  const isOpening = (request: string) => request === 'POST /me/watch-sessions'
  const server: { reply: { body: unknown; status?: number } } = { reply: { body: accepted } }
  // The reply is looked up at every request, so a test can change the server's behaviour halfway
  // through.
  api.answerBy(({ request }) => (isOpening(request) ? { body: session } : server.reply))
  const watching = startQueue()
  return {
    ...watching,
    server,
    openings: () => api.calls.filter(({ request }) => isOpening(request)).length,
    // Changes the video before sending the event, because the queue samples the video's state, and
    // then allows a second for the requests.
    turn(event: 'play' | 'pause') {
      watching.video.playing = event === 'play'
      watching.queue.send(event)
      return pass(1)
    },
  }
}

test('playing another video during a pause doesn’t stop the reports', async () => {
  const { server, turn, openings, onError } = startWithTurns()
  await turn('play')
  await turn('pause')
  server.reply = another
  // The refusal comes just after the viewer resumed here, so the queue opens a second session
  // without an error.
  await turn('play')
  server.reply = { body: accepted }
  await pass(15)
  expect(openings()).toBe(2)
  // Numbering starts again at 1 in the new session.
  expect(reports().at(-1)).toMatch(/^1 heartbeat/)

  // This time the other video started before this one was paused.
  server.reply = another
  // The pause report is refused too, but a paused video has no need of a session until it plays
  // again.
  await turn('pause')
  await pass(60)
  expect(openings(), 'paused here').toBe(2)
  await turn('play')
  expect(openings()).toBe(3)
  expect(onError).not.toHaveBeenCalled()
})

test('of two videos playing at once, the later one counts until the viewer resumes the other', async () => {
  const { server, turn, openings, onError } = startWithTurns()
  await turn('play')
  server.reply = another
  // The refusal meets a heartbeat during uninterrupted playback, so this video gives way with a
  // fatal error instead of taking the session back.
  await pass(60)
  expect(reports()).toHaveLength(1)
  const replaced = expect.objectContaining({ code: 'WATCH_SESSION_REPLACED' })
  expect(onError).toHaveBeenCalledExactlyOnceWith(replaced, true)
  await turn('pause')
  expect(openings()).toBe(1)
  // Playing again after a pause is the viewer's choice of this video, and that opens a new
  // session.
  await turn('play')
  expect(openings()).toBe(2)
})

test('a 401 doesn’t stop the reports, unless the player is closed', async () => {
  const { server, turn, queue } = startWithTurns()
  await turn('play')
  server.reply = nobody
  await pass(15)
  server.reply = { body: accepted }
  await pass(15)
  // The refused report went through on the retry as sequence 1, and the resync then brought the
  // current state.
  expect(reports().at(-1)).toMatch(/^2 resync/)

  server.reply = nobody
  queue.dispose()
  await pass(0)
  // Counted after the last report has been sent and refused, so the comparison below detects only
  // later retries.
  const sent = reports().length
  await pass(300)
  expect(reports()).toHaveLength(sent)
})
