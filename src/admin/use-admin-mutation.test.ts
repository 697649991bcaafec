/*
 * Checks how useAdminMutation treats repeated, failed and outdated commands. The session and the
 * query invalidation are mocked, and renderRunner returns promises that each test settles by hand,
 * so a test can stop between the command, the refetch and the success callback. The order of those
 * settlements is what the tests are about.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { renderHook } from '../../tests/support/unit/render-hook'
import { useAdminMutation } from './use-admin-mutation'

/**
 * Vitest moves vi.mock above the imports, so the session must be hoisted too. The mock reads
 * current on every call, which lets a test change the session and see it after a rerender.
 */
const session = vi.hoisted(() => ({ current: {} }))
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session.current }))
vi.mock('@/shared/api/queries/invalidate-queries', () => ({ invalidateQueries: vi.fn() }))

const signedIn = (isAdmin: boolean) => ({
  status: 'authenticated',
  user: { ...sampleAccount(), is_admin: isAdmin },
})

/**
 * The promise executor runs synchronously, so both functions are the real ones by the time they
 * are returned. The empty functions only satisfy the type checker.
 */
function deferred<Value>() {
  let resolve: (value: Value) => void = () => {}
  let reject: (error: Error) => void = () => {}
  const promise = new Promise<Value>((...settle) => {
    ;[resolve, reject] = settle
  })
  return { promise, resolve, reject }
}

/** A hook whose command and refetch settle when the test says so. */
async function renderRunner() {
  const client = new QueryClient()
  const refreshed = deferred<void>()
  const refresh = vi.mocked(invalidateQueries).mockReset().mockReturnValue(refreshed.promise)
  const runner = await renderHook(
    (scope: (string | number)[]) => useAdminMutation(scope, [['admin']]),
    ['job', 1],
    (host) => createElement(QueryClientProvider, { client }, host),
  )
  const answer = deferred<string>()
  const command = vi.fn((_options: { signal?: AbortSignal | undefined }) => answer.promise)
  const onSuccess = vi.fn()
  // Looks up the latest result at each call, so a retry uses the hook as last rendered.
  const run = () => runner.result().run(command, onSuccess)
  return { ...runner, command, answer, refreshed, refresh, onSuccess, run }
}

beforeEach(() => {
  session.current = signedIn(true)
})

test('a command runs once, and is pending until the queries have been refetched', async () => {
  const { result, run, command, answer, refreshed, refresh, onSuccess } = await renderRunner()
  let runs: Promise<boolean>[] = []
  await act(async () => {
    // Both calls happen before React can render the pending state, so the second must be refused
    // by something other than a disabled button.
    runs = [run(), run()]
    answer.resolve('done')
  })
  // The refused call resolves to false at once, without waiting for the refetch.
  expect(await runs[1]).toBe(false)
  expect(command).toHaveBeenCalledExactlyOnceWith({
    signal: expect.any(AbortSignal),
    skipErrorHandler: true,
  })
  expect(refresh).toHaveBeenCalledExactlyOnceWith(expect.anything(), { queryKey: ['admin'] })
  expect(result().pending, 'waits for the refetch').toBe(true)
  expect(onSuccess).not.toHaveBeenCalled()

  await act(async () => refreshed.resolve())
  expect(await runs[0]).toBe(true)
  expect(result()).toMatchObject({ pending: false, error: null })
  expect(onSuccess.mock.calls).toEqual([['done']])
})

test('an error is kept, and the command can be retried', async () => {
  const { result, run, command, answer, refreshed, refresh } = await renderRunner()
  const error = new Error('no')
  answer.reject(error)
  refreshed.resolve()
  expect(await act(run)).toBe(false)
  expect(result().error).toBe(error)
  // The queries are refetched after a failure too, as the command may have changed something
  // before it failed.
  expect(refresh).toHaveBeenCalledTimes(1)
  await act(run)
  expect(command).toHaveBeenCalledTimes(2)
})

// The scope is compared as JSON, so the number 1 and the string "1" differ: ["job",1] is not
// ["job","1"]. Losing the admin rights makes the scope null.
test.each([
  ['another scope', async ({ rerender }: Runner) => rerender(['job', '1'])],
  [
    'lost admin rights',
    async ({ rerender }: Runner) => {
      session.current = signedIn(false)
      // The scope values stay the same here; the rerender makes the hook read the changed session.
      await rerender(['job', 1])
    },
  ],
  ['a closed page', async ({ unmount }: Runner) => unmount()],
])('after %s a running command finishes, but its result is ignored', async (_, change) => {
  const runner = await renderRunner()
  const { result, run, command, answer, refreshed, refresh, onSuccess } = runner
  // Taken before the change, this run belongs to the old scope, like a click handler kept by an
  // outdated render.
  const staleRun = result().run
  let running: Promise<boolean> | undefined
  await act(async () => {
    running = run()
  })
  await change(runner)
  // The signal stays intact, because the server may already be carrying out the command.
  expect(command.mock.calls[0]?.[0].signal?.aborted).toBe(false)
  answer.resolve('done on the server')
  refreshed.resolve()
  expect(await running).toBe(false)
  // The refetch still happens, since the data changed on the server even though nobody waits for
  // the result.
  expect(refresh).toHaveBeenCalledTimes(1)
  expect(onSuccess).not.toHaveBeenCalled()
  // The first command has settled, so this refusal comes from the outdated scope and not from the
  // limit of one command at a time.
  expect(await staleRun(command)).toBe(false)
  expect(command).toHaveBeenCalledTimes(1)
})

type Runner = Awaited<ReturnType<typeof renderRunner>>
