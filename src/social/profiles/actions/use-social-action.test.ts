/*
 * Tests the follow and block hooks with a fake API, a replaced session and a real query cache.
 * Each test starts with one cached entry about a user; its disappearance shows that the hook has
 * reset the data. The toast is mocked, so the tests can check the exact messages.
 */
import { QueryClient } from '@tanstack/react-query'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { socialKeys } from '@/shared/api/queries/query-keys'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { toast } from '@/shared/ui/toasts/toast'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useBlockMutations, useFollowMutations } from './use-social-action'

const cache = new QueryClient()
/**
 * The mocked hook reads this variable on each call, so a test can change the viewer by assigning
 * it and rendering again.
 */
let session: AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@tanstack/react-query', async (original) => ({
  ...(await original<object>()),
  // The hook gets the cache that the tests fill and inspect, without a provider; the rest of the
  // library stays real.
  useQueryClient: () => cache,
}))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { success: vi.fn(), error: vi.fn() } }))

const scope = ['authenticated', 'anna'] as const
/**
 * The key must use the same scope as the session below, otherwise the reset wouldn't touch this
 * entry.
 */
const cachedKey = socialKeys.followers('boris', scope)
const api = fakeApi()
beforeEach(() => {
  api.answerNothing()
  session = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
  cache.setQueryData(cachedKey, 'seen')
})
afterEach(() => {
  cache.clear()
  vi.clearAllMocks()
})

test('a double click sends one command, and cached user data is removed', async () => {
  const { result, unmount } = await renderHook(useFollowMutations, 'boris')
  const { follow } = result()
  // The second call starts while the first is running, so it resolves to false and sends nothing.
  expect(await act(() => Promise.all([follow(), follow()]))).toEqual([true, false])
  expect(api.calls.map(({ request }) => request)).toEqual(['POST /users/boris/follow'])
  expect(cache.getQueryData(cachedKey)).toBeUndefined()
  expect(toast.success).not.toHaveBeenCalled()
  await unmount()
})

// The 403 is an error response, so the block surely failed. A 200 with an unexpected body leaves
// the outcome unknown and gets the other title.
test.each([
  [403, 'Не удалось заблокировать', 'Доступ запрещён'],
  [200, 'Не удалось подтвердить действие', 'Произошла ошибка. Попробуйте ещё раз.'],
])('a response with status %i shows «%s»', async (status, title, description) => {
  api.answer({ error: { code: 'FORBIDDEN', message: 'no' } }, status)
  const { result, unmount } = await renderHook(useBlockMutations, 'boris')
  expect(await act(() => result().block())).toBe(false)
  // Waits for pending dynamic imports, so that the toast has been shown before it is checked.
  await vi.dynamicImportSettled()
  expect(toast.error).toHaveBeenCalledExactlyOnceWith(title, { description })
  expect(toast.success).not.toHaveBeenCalled()
  // The data is dropped after failures too.
  expect(cache.getQueryData(cachedKey)).toBeUndefined()
  await unmount()
})

test('guests can’t follow, and users without a username can’t be followed', async () => {
  const { result, rerender, unmount } = await renderHook(useFollowMutations, null as string | null)
  expect(result().available).toBe(false)
  expect(await result().follow()).toBe(false)
  // From here the username is valid and the viewer is missing, the reverse of the first half.
  session = { status: 'guest', user: null }
  await rerender('boris')
  expect(result().available).toBe(false)
  expect(await result().follow()).toBe(false)
  expect(api.calls).toEqual([])
  await unmount()
})
