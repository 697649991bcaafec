/*
 * Runs the position saver against a fake API and checks which PUTs it sends, in what order and on
 * which base revision. A test sets the server's answer, calls `save`, `retry` or `start`, waits
 * with `settled`, and reads the requests back through `sent`. An answer stays in force for further
 * requests until another one replaces it, so it has to be set before the save that needs it.
 */
import { expect, test, vi } from 'vitest'
import { errorResponse, fakeApi } from '../../../../tests/support/unit/fake-api'
import {
  createPlaybackPositionSaver,
  type PositionSave,
  waitForPositionSaves,
} from './playback-position-saver'

const api = fakeApi()

/**
 * Takes a single digit, which completes the last group to twelve characters: 5 gives an id ending
 * in 5.
 */
const revisionOf = (number: number) => `0b0e6f5e-0000-0000-0000-00000000000${number}`

/**
 * Only the time varies, so two positions are equal for the saver exactly when their seconds are.
 */
function positionAt(seconds: number): PositionSave {
  const source_id = `kodik:${'0f'.repeat(32)}`
  const episode = { source_id, season_number: '1', episode_number: '7' }
  const time = { current_time_seconds: seconds, is_finished: false, duration_seconds: 1420 }
  return { user_id: revisionOf(0), source_token: 'token', position: { ...episode, ...time } }
}

/**
 * The position is at 0 seconds whatever was sent. The saver takes only the revision from the
 * answer and remembers the position of its own request.
 */
const savedAs = (revision: string) => {
  const { position } = positionAt(0)
  return { provider: 'kodik', revision, position, updated_at: '2026-01-05T10:00:00Z' }
}

/** The server accepts the save and returns its new revision. */
const answerSaved = (number: number) => api.answer(savedAs(revisionOf(number)))

const refuse = (...reply: Parameters<typeof errorResponse>) =>
  api.answerBy(() => errorResponse(...reply))

/** Another player has saved a position: the server accepts only saves based on that revision. */
function answerAfterOther(number: number): void {
  const revision = revisionOf(number)
  api.answerBy(({ request, body }) => {
    if (request.startsWith('GET')) return { body: [savedAs(revision)] }
    // An accepted save keeps the same revision, so the save after it, based on that answer, is
    // accepted too.
    const follows = (body as { revision: string }).revision === revision
    return follows ? { body: savedAs(revision) } : errorResponse('PLAYBACK_POSITION_CONFLICT', 409)
  })
}

function startSaver() {
  const onError = vi.fn()
  const saver = createPlaybackPositionSaver({
    animeId: 5,
    provider: 'kodik',
    // Read once, before the first save. Later saves are based on the revision of the latest
    // answer.
    findRevision: () => revisionOf(1),
    onSaved() {},
    onError,
  })
  return { saver, onError }
}

/**
 * Waits in real time until the chain of requests has run, so it can't be used under fake timers.
 */
const settled = () => new Promise((done) => setTimeout(done, 5))
const sent = () =>
  api.calls
    .filter(({ request }) => request.startsWith('PUT'))
    .map(({ body }) => {
      const { position, revision } = body as PositionSave & { revision: string }
      return [position.current_time_seconds, revision]
    })

// The save at 10 is taken at once. While it runs, 30 replaces 20 as the waiting position, so 20 is
// never sent.
test('saves run one at a time with the newest position, and skip unchanged ones', async () => {
  const { saver } = startSaver()
  answerSaved(2)
  saver.save(positionAt(10))
  saver.save(positionAt(20))
  saver.save(positionAt(30))
  await settled()
  expect(sent()).toEqual([
    [10, revisionOf(1)],
    [30, revisionOf(2)],
  ])
  // Equal to the last saved position, so it's dropped without a request.
  saver.save(positionAt(30))
  await settled()
  expect(api.calls).toHaveLength(2)
})

test('a failed save is retried unchanged before newer ones, and reported once', async () => {
  const { saver, onError } = startSaver()
  refuse('SERVICE_UNAVAILABLE', 503)
  saver.save(positionAt(10))
  await settled()
  // The request for 10 is still unconfirmed, so this save sends it again first. It fails again,
  // and 20 keeps waiting.
  saver.save(positionAt(20))
  await settled()
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.anything(), true)
  answerSaved(2)
  saver.retry()
  await settled()
  expect(sent()).toEqual([
    [10, revisionOf(1)],
    [10, revisionOf(1)],
    [10, revisionOf(1)],
    [20, revisionOf(2)],
  ])
  // The same id in each attempt lets the server recognize a save that it has already stored.
  const [first, second, third] = api.calls.map(
    ({ body }) => (body as { update_id: string }).update_id,
  )
  expect(second, 'retried before the next save').toBe(first)
  expect(third, 'retried by the viewer').toBe(first)
})

test('the first save doesn’t overwrite a newer position of another player', async () => {
  const { saver, onError } = startSaver()
  answerAfterOther(5)
  // Starting a saver that hasn't stopped gives no right to override, so the conflict below is
  // final and no newer revision is fetched.
  saver.start()
  saver.save(positionAt(10))
  await settled()
  expect(sent()).toEqual([[10, revisionOf(1)]])
  const conflict = expect.objectContaining({ code: 'PLAYBACK_POSITION_CONFLICT' })
  expect(onError).toHaveBeenCalledExactlyOnceWith(conflict, false)
})

test('after a conflict, saving continues once the viewer starts the video again', async () => {
  const { saver, onError } = startSaver()
  answerSaved(2)
  saver.save(positionAt(10))
  await settled()
  answerAfterOther(5)
  saver.save(positionAt(20))
  await settled()
  // Both calls do nothing while the saver is stopped: 30 is only kept as the newest position, and
  // 40 replaces it later.
  saver.save(positionAt(30))
  saver.retry()
  await settled()
  const conflict = expect.objectContaining({ code: 'PLAYBACK_POSITION_CONFLICT' })
  expect(onError).toHaveBeenCalledExactlyOnceWith(conflict, false)
  expect(sent()).toHaveLength(2)

  // Starting after the stop allows one conflict to be overridden. The save at 40 fails on revision
  // 2, fetches revision 5 and is repeated on it; 50 then follows on 5.
  saver.start()
  saver.save(positionAt(40))
  saver.save(positionAt(50))
  await settled()
  expect(sent().slice(2)).toEqual([
    [40, revisionOf(2)],
    [40, revisionOf(5)],
    [50, revisionOf(5)],
  ])
  expect(onError).toHaveBeenCalledTimes(1)
})

test('a 401 doesn’t stop saving', async () => {
  const { saver, onError } = startSaver()
  refuse('UNAUTHORIZED', 401)
  saver.save(positionAt(10))
  await settled()
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.anything(), true)
  answerSaved(2)
  saver.save(positionAt(20))
  await settled()
  // The refused position 10 is sent again before 20, so only the last request is compared.
  expect(sent().at(-1)).toEqual([20, revisionOf(2)])
})

test('waiting for saves times out', async () => {
  vi.useFakeTimers()
  const { saver } = startSaver()
  // The request never gets an answer, so the save stays pending for title 5. A later test with the
  // same title would wait for it before its first save.
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  saver.save(positionAt(10))
  const goOn = vi.fn()
  // `goOn` handles only fulfilment, so the timeout has to end the wait without an error.
  void waitForPositionSaves(5).then(goOn)
  await vi.advanceTimersByTimeAsync(1000)
  expect(goOn).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(4000)
  expect(goOn).toHaveBeenCalled()
  vi.useRealTimers()
})
