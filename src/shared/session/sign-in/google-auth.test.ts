import { createHash } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Browser } from '@/shared/api/native-plugins'
import { loadReturnPath } from '@/shared/places/return-path'
import { fetchNativeGoogleAuthUrl } from '../auth-api'
import { cancelNativeAuth, pendingNativeVerifier, startGoogleAuth } from './google-auth'

vi.mock('@/shared/api/native-plugins', () => ({ Browser: { open: vi.fn() } }))
vi.mock('../auth-api', () => ({
  fetchNativeGoogleAuthUrl: vi.fn(async () => 'https://accounts.example/'),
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
  const verifier = pendingNativeVerifier() ?? ''
  expect(verifier).toMatch(/^[\w-]{43}$/)
  const challenge = createHash('sha256').update(verifier).digest('base64url')
  expect(fetchNativeGoogleAuthUrl).toHaveBeenCalledWith('link', challenge, expect.anything())
  expect(loadReturnPath()).toBe('/user/anna?tab=lists')
  cancelNativeAuth()
  expect(pendingNativeVerifier).toThrow('No pending native authorization session')
})

test('an attempt that leads nowhere leaves no proof behind', async () => {
  vi.mocked(Browser.open).mockRejectedValueOnce(new Error('no browser'))
  await expect(startGoogleAuth('login')).rejects.toThrow('no browser')
  expect(pendingNativeVerifier).toThrow()

  const overtaken = expect(startGoogleAuth('login')).rejects.toThrow('aborted')
  await startGoogleAuth('login')
  await overtaken
  expect(Browser.open).toHaveBeenCalledTimes(2)
  expect(pendingNativeVerifier()).toBeDefined()
})
