import { expect, test, vi } from 'vitest'
import { fakeApi } from '../../../../tests/fake-api'
import { createPlaybackPositionSaver, type PositionSave } from './playback-position-saver'

const api = fakeApi()

const revisionOf = (number: number) => `0b0e6f5e-0000-0000-0000-00000000000${number}`

function positionAt(seconds: number): PositionSave {
  const source_id = `kodik:${'0f'.repeat(32)}`
  const episode = { source_id, season_number: '1', episode_number: '7' }
  const time = { current_time_seconds: seconds, is_finished: false, duration_seconds: 1420 }
  return { user_id: revisionOf(0), source_token: 'token', position: { ...episode, ...time } }
}

/** Answers as a server that has taken the save and given it a revision. */
function answerSaved(number: number): void {
  const { position } = positionAt(0)
  const updated_at = '2026-01-05T10:00:00Z'
  api.answer({ provider: 'kodik', revision: revisionOf(number), position, updated_at })
}

const refuse = (code: string, status: number) =>
  api.answer({ error: { code, message: code } }, status)

function startSaver() {
  const onError = vi.fn()
  const saver = createPlaybackPositionSaver({
    animeId: 5,
    provider: 'kodik',
    findRevision: () => revisionOf(1),
    onSaved() {},
    onError,
  })
  return { saver, onError }
}

const settled = () => new Promise((done) => setTimeout(done, 5))
const sent = () =>
  api.calls.map(({ body }) => {
    const { position, revision } = body as PositionSave & { revision: string }
    return [position.current_time_seconds, revision]
  })

test('one save at a time, of the newest position, and none of a place already saved', async () => {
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
  saver.save(positionAt(30))
  await settled()
  expect(api.calls).toHaveLength(2)
})

test('a save that failed goes first, as it was, and one complaint stands for the whole trouble', async () => {
  const { saver, onError } = startSaver()
  refuse('SERVICE_UNAVAILABLE', 503)
  saver.save(positionAt(10))
  await settled()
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
  const [first, second, third] = api.calls.map(
    ({ body }) => (body as { update_id: string }).update_id,
  )
  expect(second, 'repeated before the next save').toBe(first)
  expect(third, 'repeated at the viewer’s wish').toBe(first)
})

test('after a conflict nothing is written over the other player’s position', async () => {
  const { saver, onError } = startSaver()
  refuse('SERVICE_UNAVAILABLE', 503)
  saver.save(positionAt(10))
  await settled()
  refuse('PLAYBACK_POSITION_CONFLICT', 409)
  saver.save(positionAt(20))
  await settled()
  expect(onError.mock.calls.map(([, retryable]) => retryable)).toEqual([true, false])
  saver.save(positionAt(30))
  saver.retry()
  await settled()
  expect(api.calls).toHaveLength(2)
})
