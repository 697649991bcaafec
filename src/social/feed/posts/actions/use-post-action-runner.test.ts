/*
 * Tests the runner against a real query cache with a mocked session and toast. Each test starts
 * with a feed in the cache, and the state of that entry afterwards shows whether posts were
 * invalidated or removed. The session is a variable that the mock reads at each call, so a test
 * can end it halfway and rerender.
 */
import { QueryClient } from '@tanstack/react-query'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '@/shared/api/errors/api-errors'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { socialKeys } from '@/shared/api/queries/query-keys'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { abortSessionRequests } from '@/shared/session/session-signal'
import { toast } from '@/shared/ui/toasts/toast'
import { renderHook } from '../../../../../tests/support/unit/render-hook'
import { usePostActionRunner } from './use-post-action-runner'

const cache = new QueryClient()
const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
let session: AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
// Keeps the rest of the library and replaces only the hook, so no provider is needed and the tests
// can inspect the same client that the runner uses.
vi.mock('@tanstack/react-query', async (original) => ({
  ...(await original<object>()),
  useQueryClient: () => cache,
}))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

/**
 * Lies under anna's scope, so it is matched when the runner invalidates her posts.
 */
const feed = socialKeys.postFeed(['authenticated', 'anna'])
const isStale = () => cache.getQueryState(feed)?.isInvalidated
beforeEach(() => {
  session = anna
  cache.setQueryData(feed, 'seen')
})
afterEach(() => {
  cache.clear()
  vi.clearAllMocks()
})

test('a control runs one command at a time, and invalidates posts afterwards', async () => {
  const { result, unmount } = await renderHook(usePostActionRunner, ['post'])
  const command = vi.fn(async () => 'done')
  // The assertion inside the callback checks the order: `onSuccess` runs while the feed isn't yet
  // invalidated.
  const onSuccess = vi.fn(() => expect(isStale()).toBe(false))
  const { run } = result()
  // Both calls start before either ends. The second resolves to false without calling its command.
  const outcomes = await act(() => Promise.all([run(command, onSuccess), run(command, onSuccess)]))
  expect(outcomes).toEqual([true, false])
  expect(command).toHaveBeenCalledOnce()
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('done')
  expect(isStale()).toBe(true)
  await unmount()
})

test('a failure shows a toast, and invalidates posts too', async () => {
  const { result, unmount } = await renderHook(
    (ids: string[]) => usePostActionRunner(ids, 'reset'),
    ['post'],
  )
  const fail = () => Promise.reject(new AppError('POST_PRIVATE', 'no', 403))
  expect(await act(() => result().run(fail))).toBe(false)
  await vi.waitFor(() =>
    expect(toast.error).toHaveBeenCalledExactlyOnceWith('Не удалось подтвердить действие', {
      description: 'Нет доступа к этому посту',
    }),
  )
  // Nothing observes this query, so "reset" removes its data instead of marking it as stale.
  expect(cache.getQueryData(feed)).toBeUndefined()
  await unmount()
})

test('a command is aborted silently when its session ends', async () => {
  const { result, rerender, unmount } = await renderHook(usePostActionRunner, ['post'])
  const onSuccess = vi.fn()
  const untilAborted = ({ signal }: ApiRequestOptions) =>
    new Promise((_, reject) => {
      // Settles only through the abort, as a request that is cut off would.
      signal?.addEventListener('abort', () => reject(signal.reason))
    })
  const running: Promise<boolean>[] = []
  // The promise is stored and not awaited, because it can't settle before the abort below.
  await act(async () => {
    running.push(result().run(untilAborted, onSuccess))
  })
  abortSessionRequests()
  session = { status: 'guest', user: null }
  await rerender(['post'])
  expect(await act(() => Promise.all(running))).toEqual([false])
  // For a guest the runner refuses to start: `onSuccess` is passed as the command here, and it
  // isn't called.
  expect(await act(() => result().run(onSuccess))).toBe(false)
  expect(onSuccess).not.toHaveBeenCalled()
  expect(toast.error).not.toHaveBeenCalled()
  // The feed of the ended session is invalidated even though its command was aborted.
  expect(isStale()).toBe(true)
  await unmount()
})
