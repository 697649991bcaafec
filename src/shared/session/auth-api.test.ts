/*
 * Checks the request functions against a stubbed `fetch`: what they put in the body and path, and
 * which input or responses they reject. `respond` sets the answer for later calls, and the hooks
 * install the stub before a test and reset it afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { samplePublicProfile } from '@/shared/contracts/profile-sample'
import { fetchPublicProfile, unlinkAuthProvider } from '@/shared/identity/profile-api'
import { exchangeAuthCode, loginWithTelegramMiniApp } from './auth-api'

const fetch = vi.fn<typeof globalThis.fetch>()
/**
 * The response is built inside the function because a body can be read only once, and a test may
 * make several requests.
 */
const respond = (body: unknown) => fetch.mockImplementation(async () => Response.json(body))

beforeEach(() => vi.stubGlobal('fetch', fetch))
afterEach(() => {
  fetch.mockReset()
  vi.unstubAllGlobals()
})

const code = 'c'.repeat(43)

test('the Android app sends its verifier with the code', async () => {
  respond({ authenticated: true })
  await exchangeAuthCode(code, undefined)
  await exchangeAuthCode(code, 'v'.repeat(43))
  expect(fetch.mock.calls.map(([, request]) => JSON.parse(String(request?.body)))).toEqual([
    { code },
    { code, code_verifier: 'v'.repeat(43) },
  ])
})

test('invalid requests aren’t sent', async () => {
  // The bare code passes in the test above, so the added `=` alone makes this one invalid.
  await expect(exchangeAuthCode(`${code}=`, undefined)).rejects.toThrow(
    'Некорректный код авторизации',
  )
  await expect(loginWithTelegramMiniApp('')).rejects.toThrow(
    'Некорректные данные Telegram Mini App',
  )
  await expect(unlinkAuthProvider('github' as 'google')).rejects.toThrow(
    'Некорректный провайдер авторизации',
  )
  await expect(fetchPublicProfile('..')).rejects.toThrow(TypeError)
  expect(fetch).not.toHaveBeenCalled()
})

test('usernames are encoded in the path, and invalid responses are rejected', async () => {
  const profile = samplePublicProfile()
  respond(profile)
  await expect(fetchPublicProfile('a/b?c')).resolves.toEqual(profile)
  expect(String(fetch.mock.calls[0]?.[0])).toMatch(/\/api\/v1\/users\/a%2Fb%3Fc$/)
  // One unknown field is enough for the profile to be rejected.
  respond({ ...profile, added_later: 1 })
  await expect(fetchPublicProfile('sova')).rejects.toThrow('Некорректный публичный профиль')
})
