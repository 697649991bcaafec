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
  const kept = new Map<string, string>()
  return {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
    removeItem: (key: string) => kept.delete(key),
  }
}

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('androidBridge', {})
  vi.stubGlobal('localStorage', fakeStorage())
  vi.stubGlobal('sessionStorage', fakeStorage())
  vi.stubGlobal('location', { pathname: '/user/anna', search: '?tab=lists' })
})
afterEach(() => vi.unstubAllGlobals())

test('the Android app keeps the proof that belongs to the challenge it sent', async () => {
  await startGoogleAuth('link')
  const verifier = takeSignInProof()?.verifier ?? ''
  expect(verifier).toMatch(/^[\w-]{43}$/)
  const challenge = createHash('sha256').update(verifier).digest('base64url')
  expect(fetchNativeGoogleAuthUrl).toHaveBeenCalledWith('link', challenge, expect.anything())
  expect(loadReturnPath()).toBe('/user/anna?tab=lists')
  expect(takeSignInProof()).toBeNull()

  await startGoogleAuth('link')
  cancelNativeAuth()
  expect(takeSignInProof()).toBeNull()
})

test('a tab that left for Google takes one code, unless it came back to another page', async () => {
  vi.stubGlobal('androidBridge', undefined)
  vi.stubGlobal('window', new EventTarget())
  const place = { pathname: '/auth/callback', assign: vi.fn() }
  vi.stubGlobal('location', place)
  expect(takeSignInProof()).toBeNull()
  await startGoogleAuth('login')
  expect(place.assign).toHaveBeenCalledOnce()
  clearAbandonedGoogleAuth()
  expect(takeSignInProof()).toEqual({ verifier: undefined })
  expect(takeSignInProof()).toBeNull()

  await startGoogleAuth('login')
  place.pathname = '/'
  clearAbandonedGoogleAuth()
  expect(takeSignInProof()).toBeNull()

  vi.stubGlobal('sessionStorage', undefined)
  await expect(startGoogleAuth('login')).rejects.toThrow('Browser cannot hold a session')
  expect(place.assign).toHaveBeenCalledTimes(2)
})

test('a browser that opens without a word keeps nobody waiting', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  vi.mocked(Browser.open).mockReturnValueOnce(new Promise(() => {}))
  const left = startGoogleAuth('login')
  await vi.waitFor(() => expect(Browser.open).toHaveBeenCalledOnce())
  vi.runAllTimers()
  await left
  expect(takeSignInProof()).not.toBeNull()
  vi.useRealTimers()
})

test('an attempt that leads nowhere leaves no proof behind', async () => {
  vi.mocked(Browser.open).mockRejectedValueOnce(new Error('no browser'))
  await expect(startGoogleAuth('login')).rejects.toThrow('no browser')
  expect(takeSignInProof()).toBeNull()

  const overtaken = expect(startGoogleAuth('login')).rejects.toThrow('aborted')
  await startGoogleAuth('login')
  await overtaken
  expect(Browser.open).toHaveBeenCalledTimes(2)
  expect(takeSignInProof()).not.toBeNull()
})
