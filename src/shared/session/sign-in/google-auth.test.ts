/*
 * Runs Google sign-in from start to `takeSignInProof`, in the Android app and in a browser tab,
 * with the network, storage and location replaced by fakes. The default setup is the app; the
 * browser test switches `androidBridge` off.
 */
import { createHash } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Browser } from '@/shared/api/native/capacitor-plugins'
import { loadReturnPath } from '@/shared/urls/sign-in-redirect'
import { fetchNativeGoogleAuthUrl } from '../auth-api'
import {
  cancelNativeAuth,
  clearAbandonedGoogleAuth,
  startGoogleAuth,
  takeSignInProof,
} from './google-auth'

vi.mock('@/shared/api/native/capacitor-plugins', () => ({ Browser: { open: vi.fn() } }))
vi.mock('../auth-api', () => ({
  fetchNativeGoogleAuthUrl: vi.fn(async () => 'https://accounts.example/'),
  googleLoginUrl: () => '/google',
}))

function fakeStorage() {
  const items = new Map<string, string>()
  return {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => items.set(key, value),
    removeItem: (key: string) => items.delete(key),
  }
}

// Clearing resets call counts but keeps the mocked implementations. Fresh storages stop a verifier
// or marker from leaking into the next test.
beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('androidBridge', {})
  vi.stubGlobal('localStorage', fakeStorage())
  vi.stubGlobal('sessionStorage', fakeStorage())
  vi.stubGlobal('location', { pathname: '/user/anna', search: '?tab=lists' })
})
afterEach(() => vi.unstubAllGlobals())

test('the Android app stores the verifier for its challenge', async () => {
  await startGoogleAuth('link')
  const verifier = takeSignInProof()?.verifier ?? ''
  expect(verifier).toMatch(/^[\w-]{43}$/)
  // Recomputes the challenge independently with Node: SHA-256 over the verifier's text, not over
  // its decoded bytes.
  const challenge = createHash('sha256').update(verifier).digest('base64url')
  expect(fetchNativeGoogleAuthUrl).toHaveBeenCalledWith('link', challenge, expect.anything())
  expect(loadReturnPath()).toBe('/user/anna?tab=lists')
  // The first take removed the verifier, so a second code finds no proof.
  expect(takeSignInProof()).toBeNull()

  await startGoogleAuth('link')
  cancelNativeAuth()
  expect(takeSignInProof()).toBeNull()
})

test('a tab accepts one code for each sign-in, unless it returned to another page', async () => {
  vi.stubGlobal('androidBridge', undefined)
  vi.stubGlobal('window', new EventTarget())
  const fakeLocation = { pathname: '/auth/callback', assign: vi.fn() }
  vi.stubGlobal('location', fakeLocation)
  expect(takeSignInProof()).toBeNull()
  await startGoogleAuth('login')
  expect(fakeLocation.assign).toHaveBeenCalledOnce()
  // The path is still `/auth/callback`, so the marker survives this call; with `/` further down it
  // is cleared.
  clearAbandonedGoogleAuth()
  expect(takeSignInProof()).toEqual({ verifier: undefined })
  expect(takeSignInProof()).toBeNull()

  await startGoogleAuth('login')
  fakeLocation.pathname = '/'
  clearAbandonedGoogleAuth()
  expect(takeSignInProof()).toBeNull()

  // Without storage the marker can't be read back, so the start throws before `assign`, whose
  // count stays at 2.
  vi.stubGlobal('sessionStorage', undefined)
  await expect(startGoogleAuth('login')).rejects.toThrow('Browser cannot hold a session')
  expect(fakeLocation.assign).toHaveBeenCalledTimes(2)
})

test('opening the in-app browser has a timeout', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  // Never settles, so only the timer run below can end the wait. A timeout counts as opened:
  // `started` resolves and the verifier stays.
  vi.mocked(Browser.open).mockReturnValueOnce(new Promise(() => {}))
  const started = startGoogleAuth('login')
  await vi.waitFor(() => expect(Browser.open).toHaveBeenCalledOnce())
  vi.runAllTimers()
  await started
  expect(takeSignInProof()).not.toBeNull()
  vi.useRealTimers()
})

test('a failed or replaced attempt leaves no verifier', async () => {
  vi.mocked(Browser.open).mockRejectedValueOnce(new Error('no browser'))
  await expect(startGoogleAuth('login')).rejects.toThrow('no browser')
  expect(takeSignInProof()).toBeNull()

  // The expectation is attached before the second start aborts this one, so the rejection is never
  // unhandled. The first attempt stops before opening a browser, hence 2 calls in all: the failed
  // one above and the replacement.
  const replaced = expect(startGoogleAuth('login')).rejects.toThrow('aborted')
  await startGoogleAuth('login')
  await replaced
  expect(Browser.open).toHaveBeenCalledTimes(2)
  expect(takeSignInProof()).not.toBeNull()
})
