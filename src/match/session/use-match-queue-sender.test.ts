/*
 * Checks when the queue sender builds a proposal, when it resends the one it has and when it gives
 * up. buildMatchQueue is mocked, so each test decides whether a build succeeds, fails or stays
 * pending. Because dispatch is a mock too, the hook's state changes only through the options
 * passed to rerender, and the tests play the reducer's part themselves.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { buildMatchQueue } from './match-queue'
import { initialMatchSessionState, type MatchSessionState } from './match-session-state'
import { useMatchQueueSender } from './use-match-queue-sender'

vi.mock('./match-queue', () => ({ buildMatchQueue: vi.fn() }))
const toasts = vi.hoisted(() => ({ toastError: vi.fn() }))
vi.mock('@/shared/api/errors/toast-error', () => toasts)

const sent: unknown[] = []
const dispatch = vi.fn()
const dispatchedTypes = () => dispatch.mock.calls.map(([{ type }]) => type)
beforeEach(() => {
  sent.length = 0
  dispatch.mockClear()
  toasts.toastError.mockClear()
  // mockReset also drops the pending or rejecting results that an earlier test has set.
  vi.mocked(buildMatchQueue).mockReset().mockResolvedValue([5, 6])
})

const options = (state: Partial<MatchSessionState>, isOpen = true) => ({
  state: { ...initialMatchSessionState, round: 1, ...state },
  enabled: true,
  dispatch,
  // The command is recorded even when the socket counts as closed; only the returned value tells
  // the hook that it wasn't sent.
  sendCommand: (command: unknown) => {
    sent.push(command)
    return isOpen
  },
})
const proposal = (round: number) => ({ type: 'rec_list', round, ids: [5, 6] })

test('one proposal per round, and another one whenever the server requests it', async () => {
  const hook = await renderHook(useMatchQueueSender, options({}))
  expect(sent).toEqual([proposal(1)])
  // Waiting for sync a second time in the same round starts nothing, because hasStarted is already
  // true.
  await hook.rerender(options({ waitingForSync: false }))
  await hook.rerender(options({ waitingForSync: true }))
  expect(sent).toHaveLength(1)

  // Round 2 doesn't match the current round 1 and is ignored. Each 1 resends the stored ids, and
  // the null between them is needed for the effect to see a new request. That makes one first
  // proposal and two answers.
  for (const resyncRound of [2, 1, null, 1]) await hook.rerender(options({ resyncRound }))
  expect(sent).toEqual([proposal(1), proposal(1), proposal(1)])
  expect(dispatchedTypes().filter((type) => type === 'resync_answered')).toHaveLength(2)

  await hook.rerender(options({ round: 2 }))
  expect(sent.at(-1)).toEqual(proposal(2))
})

test('a proposal for a past round is discarded', async () => {
  let finish = (_ids: number[]) => {}
  vi.mocked(buildMatchQueue).mockReturnValue(new Promise((resolve) => (finish = resolve)))
  const hook = await renderHook(useMatchQueueSender, options({}))
  // The new round aborts the build of round 1. Not waiting for sync keeps round 2 from starting a
  // build, so the last call below is still that of round 1.
  await hook.rerender(options({ round: 2, waitingForSync: false }))
  await act(async () => finish([9]))
  expect(sent).toEqual([])
  expect(vi.mocked(buildMatchQueue).mock.lastCall?.[2].aborted).toBe(true)
})

test('a failed proposal is only retried by the viewer', async () => {
  vi.mocked(buildMatchQueue).mockRejectedValue(new Error('offline'))
  const hook = await renderHook(useMatchQueueSender, options({}))
  expect(dispatchedTypes()).toContain('queue_failed')
  expect(toasts.toastError).toHaveBeenCalledTimes(1)
  vi.mocked(buildMatchQueue).mockClear()
  // hasStarted stays true after a failure, so a render alone doesn't build again.
  await hook.rerender(options({ queueError: true }))
  expect(buildMatchQueue).not.toHaveBeenCalled()

  vi.mocked(buildMatchQueue).mockResolvedValue([5, 6])
  // The failed build has released its lock, so the returned function can start another in the same
  // round.
  await act(async () => hook.result()())
  expect(sent).toEqual([proposal(1)])
})

test('a closed socket is a fatal error', async () => {
  await renderHook(useMatchQueueSender, options({}, false))
  expect(dispatch).toHaveBeenCalledWith({
    type: 'session_failed',
    message: 'Соединение недоступно. Повторите подключение.',
  })
})
