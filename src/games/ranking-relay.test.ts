/*
 * Drives RankingRelay with messages as the game sends them and checks its replies in order, with
 * the server calls mocked. relayFor builds a relay for one session status and returns a function
 * that sends messages, waits and hands back the new replies. The cases cover guests, a retried
 * start, and requests that overlap or are abandoned.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '@/shared/api/errors/api-errors'
import type {
  HollowReaverMessage,
  HollowReaverRankingMessage,
} from '@/shared/contracts/hollow-reaver.contract'
import { requestRunTicket, startGameRun, submitCheckpoint } from './games-api'
import { RankingRelay } from './ranking-relay'

vi.mock('./games-api')

const userId = '7d0f3c4e-0000-4000-8000-000000000001'
const request_id = '7d0f3c4e-0000-4000-8000-000000000002'
const run_id = '7d0f3c4e-0000-4000-8000-000000000003'
/**
 * Its request_id differs from the one in start, so the test can tell which of them reaches
 * startGameRun.
 */
const ticket = { request_id: run_id, ticket: 'once' }
const run = { id: run_id, seed: 7 }
const result = { sequence: 1, ticks: 600, score: 30, kills: 2, bosses: 0, completed: false }
const start: HollowReaverMessage = {
  type: 'rank-start',
  request: { character: 'veyra', request_id },
}
const checkpoint: HollowReaverMessage = {
  type: 'rank-checkpoint',
  run_id,
  request: { sequence: 1, through_tick: 600, actions: [], finish: false },
}
const unconfirmed = {
  type: 'rank-failed',
  message: 'Не удалось подтвердить аккаунт. Войди снова или продолжи без рейтинга.',
}

/**
 * Replies and score reports share one list, so their relative order is checked too.
 */
let responses: (HollowReaverRankingMessage | 'score')[]
beforeEach(() => {
  responses = []
  // Drops the implementations as well as the calls, so the defaults must be set after it.
  vi.resetAllMocks()
  vi.mocked(requestRunTicket).mockResolvedValue(ticket)
  vi.mocked(startGameRun).mockResolvedValue(run)
})

function relayFor(status: 'authenticated' | 'guest' | 'loading') {
  const relay = new RankingRelay({
    status,
    userId: status === 'authenticated' ? userId : undefined,
    post: (message) => responses.push(message),
    onScore: () => responses.push('score'),
  })
  // The relay must announce the status while it is being constructed. The splice empties the list,
  // so later checks see new replies alone.
  expect(responses.splice(0)).toEqual([{ type: 'rank-auth', status }])
  return async (...messages: HollowReaverMessage[]) => {
    // Sent without a pause, so a second message arrives while the first is still being handled.
    for (const message of messages) relay.receive(message)
    // A timer fires after the pending promise callbacks, by which time the mocked requests have
    // settled.
    await new Promise((done) => setTimeout(done))
    return responses.splice(0)
  }
}

test('guests play unranked, and no run starts before the account is known', async () => {
  const guest = relayFor('guest')
  expect(await guest(start)).toEqual([
    { type: 'rank-pending' },
    { type: 'rank-started', request_id, result: null },
  ])
  expect(await guest(checkpoint)).toEqual([unconfirmed])
  expect(await relayFor('loading')(start)).toEqual([unconfirmed])
  expect(requestRunTicket).not.toHaveBeenCalled()
})

test('a repeated start reuses its ticket', async () => {
  const send = relayFor('authenticated')
  // Fails the first call alone; the retry gets the default run.
  vi.mocked(startGameRun).mockRejectedValueOnce(new AppError('GAME_RUN_CONFLICT', '', 409))
  expect(await send(start)).toEqual([
    { type: 'rank-pending' },
    { type: 'rank-failed', message: 'Состояние забега изменилось. Начни новый забег.' },
  ])
  expect(await send({ type: 'rank-retry' })).toEqual([
    { type: 'rank-pending' },
    { type: 'rank-started', request_id, result: run },
  ])
  expect(requestRunTicket).toHaveBeenCalledOnce()
  const body = { ...ticket, character: 'veyra', user_id: userId }
  expect(startGameRun).toHaveBeenLastCalledWith(body, expect.anything())
  // After a successful start nothing is left to retry.
  expect(await send({ type: 'rank-retry' })).toEqual([])
})

test('only one request runs at a time, and a restarted game gets no response to an earlier one', async () => {
  const send = relayFor('authenticated')
  vi.mocked(submitCheckpoint).mockResolvedValue(result)
  expect(await send(checkpoint, checkpoint)).toEqual([
    { type: 'rank-pending' },
    'score',
    { type: 'rank-ack', run_id, result },
  ])
  expect(submitCheckpoint).toHaveBeenCalledOnce()

  // The first rank-pending belongs to the checkpoint, whose score and rank-ack must not follow
  // once ready has arrived.
  expect(await send(checkpoint, { type: 'ready' }, start)).toEqual([
    { type: 'rank-pending' },
    { type: 'rank-auth', status: 'authenticated' },
    { type: 'rank-pending' },
    { type: 'rank-started', request_id, result: run },
  ])
  expect(vi.mocked(submitCheckpoint).mock.lastCall?.[2]?.signal?.aborted).toBe(true)
})
