/*
 * Tests what an order does to the session's profile, the cached queries and the error toast. The
 * hook runs against a fake API and a real query client, with a mocked session. Each test first
 * lets the initial inventory request finish and clears its traces, so that the assertions see the
 * effects of the order.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/errors/toast-error'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { useShopAccount } from './use-shop-account'

/**
 * Hoisted because the factories of `vi.mock` run before the module's own constants exist. The
 * object is shared, so `beforeEach` can put the account into it later.
 */
const session = vi.hoisted(() => ({ status: 'authenticated', user: {}, acceptProfile: vi.fn() }))
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))
// A spy keeps the real implementation, so queries are really invalidated while the calls are
// recorded.
vi.mock('@/shared/api/queries/invalidate-queries', { spy: true })

const account = sampleAccount()
const other = '7d0f3c4e-0000-4000-8000-00000000000b'
/**
 * The `checkout_id` is what routes this command to the checkout request.
 */
const order = {
  user_id: account.id,
  checkout_id: other,
  cosmetic_ids: [other],
  starts_at: '2026-03-02T00:00:00+03:00',
}

const api = fakeApi()
const client = new QueryClient({ defaultOptions: { queries: { retry: false } } })
beforeEach(() => {
  vi.clearAllMocks()
  session.user = account
  api.answer({ items: [], profile: account })
})
afterEach(() => {
  client.clear()
})

async function visit() {
  const hook = await renderHook(useShopAccount, undefined, (host) =>
    createElement(QueryClientProvider, { client }, host),
  )
  // The first inventory also calls `acceptProfile`, so the mock is cleared only after that request
  // has finished.
  await act(() => vi.waitFor(() => expect(client.isFetching()).toBe(0)))
  session.acceptProfile.mockClear()
  return hook
}

/** Sends an order. Returns whether it succeeded, which queries were invalidated and the error that was shown. */
async function send(response: unknown, status = 200) {
  const { result, unmount } = await visit()
  // Cleared after the visit, so that just the invalidations of the order are counted.
  const refreshed = vi.mocked(invalidateQueries).mockClear()
  api.answer(response, status)
  const onComplete = vi.fn()
  await act(() => result().execute(order, onComplete))
  // The first two parts of a key are enough to tell the queries apart, such as "shop account".
  const keys = refreshed.mock.calls.map(([, filters]) => filters?.queryKey?.slice(0, 2).join(' '))
  await unmount()
  const [error] = vi.mocked(toastError).mock.calls[0] ?? []
  return { done: onComplete.mock.calls.length, keys, error }
}

/**
 * Invalidated after success and failure alike, in this order.
 */
const own = ['shop account', `profile-cosmetics ${account.id}`, 'social publicProfile']

test("a successful order updates the session's profile", async () => {
  const profile = { ...account, coin_balance: 5 }
  expect(await send({ items: [], profile })).toEqual({ done: 1, keys: own, error: undefined })
  expect(session.acceptProfile).toHaveBeenCalledWith(profile)
})

test('the response of another account is rejected', async () => {
  // The refetched inventory gets the same foreign profile and must be refused as well, or the last
  // assertion would fail.
  const { done, keys, error } = await send({ items: [], profile: { ...account, id: other } })
  expect(done).toBe(0)
  expect(keys).toEqual(own)
  expect(error).toMatchObject({ code: 'SHOP_OWNER_CHANGED', status: 403 })
  expect(session.acceptProfile).not.toHaveBeenCalled()
})

test('the catalogue is refetched when the server says that it has expired', async () => {
  const refusal = { error: { code: 'SHOP_ROTATION_EXPIRED', message: 'over' } }
  const { done, keys } = await send(refusal, 409)
  expect(done).toBe(0)
  // The catalogue comes first because it is invalidated before the error is rethrown, and the
  // general refresh follows.
  expect(keys).toEqual(['shop catalog', ...own])
})

test('an order still updates the balance after the page was left', async () => {
  const { result, unmount } = await visit()
  const profile = { ...account, coin_balance: 5 }
  api.answer({ items: [], profile })
  const onComplete = vi.fn()
  // Not awaited, so the page is left while the order is still running. The session is updated
  // anyway, but `onComplete` belongs to the page and is skipped.
  act(() => void result().execute(order, onComplete))
  await unmount()
  await vi.waitFor(() => expect(session.acceptProfile).toHaveBeenCalledWith(profile))
  expect(onComplete).not.toHaveBeenCalled()
})
