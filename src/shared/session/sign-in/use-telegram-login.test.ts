/*
 * Runs the hook against a mocked session, mocked API functions and an in-memory session storage,
 * while the real storage helpers stay in use. Faked timeouts drive the polling: a test starts an
 * attempt inside act and then advances the time by hand to reach later polls. The assertions look
 * at the state, the stored login, the toasts and the exchanged code.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiTransportError, AppError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { fetchTelegramAuthStatus, startTelegramAuth } from '../auth-api'
import { loadPendingTelegramLogin } from './pending-telegram-login'
import { useTelegramLogin } from './use-telegram-login'

/**
 * Hoisted, because vi.mock calls run before the imports and their factory needs this object.
 * Returning the same object on each render also keeps exchangeCode stable, on which startAuth
 * depends.
 */
const session = vi.hoisted(() => ({ status: 'guest', exchangeCode: vi.fn() }))
vi.mock('../use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('../auth-api', () => ({ fetchTelegramAuthStatus: vi.fn(), startTelegramAuth: vi.fn() }))
vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))

const login = {
  deep_link: 'https://t.example/vantik_bot?start=1',
  poll_interval_seconds: 2,
  token: '7d0f3c4e-0000-4000-8000-000000000001',
}
const pending = { code: null, confirmed: false } as const
const confirmed = { code: 'c'.repeat(43), confirmed: true } as const

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // The reset also drops implementations, so the defaults must be set again after it. exchangeCode
  // then returns undefined, which counts as success.
  vi.resetAllMocks()
  vi.mocked(startTelegramAuth).mockResolvedValue(login)
  vi.mocked(fetchTelegramAuthStatus).mockResolvedValue(pending)
  const items = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => items.set(key, value),
    removeItem: (key: string) => items.delete(key),
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const advance = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

test('a sign-in continues with the same link after the page was left', async () => {
  const first = await renderHook(useTelegramLogin, 'login')
  // The promise isn't awaited, since it stays open for as long as the polling goes on.
  await act(async () => void first.result().startAuth())
  expect(first.result().state).toEqual({ status: 'waiting', deepLink: login.deep_link })
  await first.unmount()
  await advance(10)
  // Counted after ten seconds without the page, so the later comparison needs a poll by the second
  // hook.
  const polls = vi.mocked(fetchTelegramAuthStatus).mock.calls.length

  // Nobody calls startAuth here: the hook finds the stored login when it mounts.
  const second = await renderHook(useTelegramLogin, 'login')
  expect(second.result().state.status).toBe('waiting')
  expect(startTelegramAuth).toHaveBeenCalledOnce()
  vi.mocked(fetchTelegramAuthStatus).mockResolvedValue(confirmed)
  await advance(2)
  expect(vi.mocked(fetchTelegramAuthStatus).mock.calls.length).toBeGreaterThan(polls)
  expect(session.exchangeCode).toHaveBeenCalledExactlyOnceWith(confirmed.code)
  expect(second.result().state.status).toBe('idle')
  expect(loadPendingTelegramLogin()).toBeNull()
})

test('a failed account link shows a toast even if the page was left', async () => {
  const hook = await renderHook(useTelegramLogin, 'link')
  const failure = new Error('linked to somebody else')
  // Unmounting aborts the attempt before the exchange fails, so only the earlier confirmation lets
  // the error reach a toast.
  session.exchangeCode.mockImplementation(async () => {
    await hook.unmount()
    throw failure
  })
  vi.mocked(fetchTelegramAuthStatus).mockResolvedValue(confirmed)
  await act(async () => void hook.result().startAuth())
  await advance(0)
  expect(toastError).toHaveBeenCalledExactlyOnceWith(failure)
})

test('transient failures don’t stop the polling', async () => {
  // A billion seconds is 10^12 ms, beyond the 2^31 − 1 ms (about 24.86 days) that setTimeout can
  // hold. An unclamped delay would fire at once and poll again within the first minute.
  vi.mocked(startTelegramAuth).mockResolvedValue({ ...login, poll_interval_seconds: 10 ** 9 })
  vi.mocked(fetchTelegramAuthStatus)
    .mockRejectedValueOnce(new ApiTransportError(new TypeError()))
    .mockRejectedValueOnce(new AppError('BAD_GATEWAY', '', 502))
    .mockRejectedValueOnce(new AppError('RATE_LIMITED', '', 429))
    .mockResolvedValueOnce(confirmed)
  const hook = await renderHook(useTelegramLogin, 'login')
  await act(async () => void hook.result().startAuth())
  await advance(60)
  expect(fetchTelegramAuthStatus).toHaveBeenCalledOnce()
  // Three failures mean three waits: 3 × 24.86 is about 74.6 days, so the fourth poll, which
  // confirms, falls within 75.
  await advance(75 * 24 * 3600)
  expect(session.exchangeCode).toHaveBeenCalledExactlyOnceWith(confirmed.code)
  expect(toastError).not.toHaveBeenCalled()
})

// Both failures mean that the login is gone, so neither leaves it stored. Only the expiry returns
// to idle.
test.each([
  { failure: new AppError('SESSION_EXPIRED', '', 401), status: 'idle', isStored: false },
  { failure: new AppError('NOT_FOUND', '', 404), status: 'error', isStored: false },
])('after $failure.code the status is $status', async ({ failure, status, isStored }) => {
  const hook = await renderHook(useTelegramLogin, 'login')
  vi.mocked(fetchTelegramAuthStatus).mockRejectedValue(failure)
  await act(async () => void hook.result().startAuth())
  expect(hook.result().state.status).toBe(status)
  expect(loadPendingTelegramLogin() !== null).toBe(isStored)
  expect(toastError).toHaveBeenCalledOnce()
  await act(async () => void hook.result().cancelAuth())
  expect(loadPendingTelegramLogin()).toBeNull()
  await hook.unmount()
})
