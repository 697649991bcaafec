import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/errors/toast-error'
import { abortSessionRequests } from '@/shared/session/session-signal'
import { renderQueryHook } from '../../../../tests/support/unit/render-query-hook'
import { useScopedOperation } from './use-scoped-operation'

vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))
beforeEach(() => vi.clearAllMocks())

/** A hook at work for one viewer, and a way to start commands that end when the test says so. */
async function setUp(options?: Parameters<typeof useScopedOperation>[1]) {
  const hook = await renderQueryHook(
    (scope: string | null) => useScopedOperation(scope, options),
    'anna' as string | null,
  )
  async function start(run = hook.result().run) {
    const command = { onSuccess: vi.fn(), signal: undefined as unknown }
    let end: { resolve: (value: string) => void; reject: (error: unknown) => void } | undefined
    const operation = (signal: AbortSignal) => {
      command.signal = signal
      return new Promise<string>((resolve, reject) => {
        end = { resolve, reject }
      })
    }
    let outcome = Promise.resolve(false)
    await act(async () => {
      outcome = run(operation, command.onSuccess)
    })
    return {
      ...command,
      outcome,
      started: end !== undefined,
      succeed: () => act(async () => end?.resolve('done')),
      fail: (error: unknown) => act(async () => end?.reject(error)),
    }
  }
  return { ...hook, start }
}

test('one command runs at a time', async () => {
  const { result, start } = await setUp()
  const first = await start()
  const second = await start()
  expect(first.started).toBe(true)
  expect(second.started).toBe(false)
  expect(result().pending).toBe(true)
  expect(await second.outcome).toBe(false)

  await first.succeed()
  expect(await first.outcome).toBe(true)
  expect(first.onSuccess).toHaveBeenCalledWith('done')
  expect(result().pending).toBe(false)
  expect((await start()).started).toBe(true)
})

test('a failure is shown, also one in handing over the result', async () => {
  const { start } = await setUp()
  const refused = await start()
  const refusal = new Error('refused')
  await refused.fail(refusal)
  const unwelcome = await start()
  const fault = new Error('fault')
  unwelcome.onSuccess.mockImplementation(() => {
    throw fault
  })
  await unwelcome.succeed()
  expect(await Promise.all([refused.outcome, unwelcome.outcome])).toEqual([false, false])
  expect(vi.mocked(toastError).mock.calls).toEqual([[refusal], [fault]])
})

test('a failure is told at once, a result is handed over with what has been read again', async () => {
  let finishReading = () => {}
  const refresh = vi.fn(
    () =>
      new Promise<void>((resolve) => {
        finishReading = resolve
      }),
  )
  const { result, start } = await setUp({ refresh })
  const refused = await start()
  await refused.fail(new Error('refused'))
  expect(toastError).toHaveBeenCalledOnce()
  expect(result().pending).toBe(true)
  await act(async () => finishReading())
  expect(result().pending).toBe(false)

  const done = await start()
  await done.succeed()
  expect(done.onSuccess).not.toHaveBeenCalled()
  await act(async () => finishReading())
  expect(done.onSuccess).toHaveBeenCalledOnce()
  expect(refresh.mock.calls).toMatchObject([
    [{}, false],
    [{}, true],
  ])
})

test.each([
  ['another record', 'anna/2', true],
  ['nobody', null, false],
])('a command goes through when its place is taken by %s', async (_name, next, mayRun) => {
  const { result, rerender, start } = await setUp()
  const left = await start()
  const oldRun = result().run
  await rerender(next)
  expect(left.signal).toHaveProperty('aborted', false)
  expect(result().pending).toBe(false)
  expect((await start(oldRun)).started).toBe(false)
  const own = await start()
  expect(own.started).toBe(mayRun)

  await left.succeed()
  expect(await left.outcome).toBe(false)
  expect(left.onSuccess).not.toHaveBeenCalled()
  expect(result().pending).toBe(mayRun)
})

test('a failure is told to those who have left, but not to those who are signed out', async () => {
  const visitor = await setUp()
  const left = await visitor.start()
  await visitor.unmount()
  const refusal = new Error('refused')
  await left.fail(refusal)
  expect(toastError).toHaveBeenCalledExactlyOnceWith(refusal)

  const leaver = await setUp()
  const ended = await leaver.start()
  abortSessionRequests()
  expect(ended.signal).toHaveProperty('aborted', true)
  await ended.fail(new Error('signed out'))
  expect(toastError).toHaveBeenCalledOnce()
  expect(leaver.result().pending).toBe(false)
})
