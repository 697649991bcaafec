/*
 * Tests when `useScopedOperation` starts an operation, reports its error and calls `onSuccess`.
 * `setUp` renders the hook with the scope "anna", and its `start` passes `run` a promise that
 * stays open until the test calls `succeed` or `fail`. That lets a test look at `pending`, change
 * the scope, unmount or sign out while the operation is still running.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/errors/toast-error'
import { abortSessionRequests } from '@/shared/session/session-signal'
import { renderQueryHook } from '../../../../tests/support/unit/render-query-hook'
import { useScopedOperation } from './use-scoped-operation'

// Vitest hoists this above the imports, so the hook gets the same mock as the tests.
vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))
beforeEach(() => vi.clearAllMocks())

/** Renders the hook. `start` runs an operation that the test settles. */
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
    // The callback doesn't return `outcome`: `act` would then wait for an operation that only a
    // later `succeed` or `fail` can settle.
    await act(async () => {
      outcome = run(operation, command.onSuccess)
    })
    // `outcome` is wrapped in an object because an async function that returned the bare promise
    // would wait for it. If `run` refuses, the operation is never called and `end` stays
    // undefined, which is what `started` tells.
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

test('one operation runs at a time', async () => {
  const { result, start } = await setUp()
  const first = await start()
  const second = await start()
  expect(first.started).toBe(true)
  expect(second.started).toBe(false)
  expect(result().pending).toBe(true)
  // A refused run resolves at once, while the first is still open.
  expect(await second.outcome).toBe(false)

  await first.succeed()
  expect(await first.outcome).toBe(true)
  expect(first.onSuccess).toHaveBeenCalledWith('done')
  expect(result().pending).toBe(false)
  expect((await start()).started).toBe(true)
})

test('errors are shown, also those thrown by onSuccess', async () => {
  const { start } = await setUp()
  const failing = await start()
  const error = new Error('failing')
  await failing.fail(error)
  const throwing = await start()
  const callbackError = new Error('callbackError')
  throwing.onSuccess.mockImplementation(() => {
    throw callbackError
  })
  // The operation itself succeeds here, yet the outcome is false, since `onSuccess` didn't finish.
  await throwing.succeed()
  expect(await Promise.all([failing.outcome, throwing.outcome])).toEqual([false, false])
  expect(vi.mocked(toastError).mock.calls).toEqual([[error], [callbackError]])
})

test('errors are shown at once, onSuccess runs after the refetch', async () => {
  let finishRefetch = () => {}
  const refresh = vi.fn(
    () =>
      new Promise<void>((resolve) => {
        // Each refetch replaces the resolver, so `finishRefetch` ends only the latest one.
        finishRefetch = resolve
      }),
  )
  const { result, start } = await setUp({ refresh })
  const failing = await start()
  await failing.fail(new Error('failing'))
  expect(toastError).toHaveBeenCalledOnce()
  expect(result().pending).toBe(true)
  await act(async () => finishRefetch())
  expect(result().pending).toBe(false)

  const done = await start()
  await done.succeed()
  expect(done.onSuccess).not.toHaveBeenCalled()
  await act(async () => finishRefetch())
  expect(done.onSuccess).toHaveBeenCalledOnce()
  // The empty object matches whatever client is passed; the flag tells whether the operation
  // succeeded.
  expect(refresh.mock.calls).toMatchObject([
    [{}, false],
    [{}, true],
  ])
})

test.each([
  ['another record', 'anna/2', true],
  ['null', null, false],
])('an operation isn’t aborted when the scope changes to %s', async (_name, next, mayRun) => {
  const { result, rerender, start } = await setUp()
  const left = await start()
  // Keeps the callback of the scope "anna", as a handler from an earlier render would. After the
  // change it must start nothing, neither for "anna/2" nor without a scope.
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
  // The late result of the old operation must not reset `pending` for the one that now runs in
  // "anna/2". With a null scope nothing has started, so it is false.
  expect(result().pending).toBe(mayRun)
})

test('errors are shown after unmounting, but not after signing out', async () => {
  const visitor = await setUp()
  const left = await visitor.start()
  await visitor.unmount()
  const error = new Error('failing')
  await left.fail(error)
  expect(toastError).toHaveBeenCalledExactlyOnceWith(error)

  const leaver = await setUp()
  const ended = await leaver.start()
  // Unlike unmounting, this aborts the signal that the operation received.
  abortSessionRequests()
  expect(ended.signal).toHaveProperty('aborted', true)
  await ended.fail(new Error('signed out'))
  // Still the one call from the unmounted component: mocks are cleared between tests, not within
  // one.
  expect(toastError).toHaveBeenCalledOnce()
  expect(leaver.result().pending).toBe(false)
})
