/*
 * Sends requests to a whole site through a test client and checks sign-in, the code exchange of
 * the mobile app, and injected faults. Each test creates its own client, and its steps build on
 * each other, so their order matters.
 */
import { expect, test } from 'vitest'
import { testClient } from './test-client'

test('a user signs in, changes their name and signs out', async () => {
  const { request, signIn } = testClient()
  const refused = await request('GET', '/users/me')
  expect(refused.status).toBe(401)
  expect(await refused.json()).toEqual({ error: { code: 'UNAUTHORIZED', message: 'UNAUTHORIZED' } })
  expect((await signIn('mika')).status).toBe(200)
  expect(await (await request('PATCH', '/users/me', { name: 'Мика К.' })).json()).toMatchObject({
    username: 'mika',
    name: 'Мика К.',
  })
  // A username that differs from a taken one just in case is a conflict.
  expect((await request('PATCH', '/users/me', { username: 'SOVA' })).status).toBe(409)
  // An unknown field is rejected, not ignored.
  expect((await request('PATCH', '/users/me', { surname: 'К.' })).status).toBe(422)
  await request('POST', '/auth/logout')
  expect((await request('GET', '/users/me')).status).toBe(401)
})

test('a sign-in code of the mobile app requires its verifier and works only once', async () => {
  const { request, site } = testClient()
  // 43 characters is the shortest verifier that PKCE allows.
  const verifier = 'v'.repeat(43)
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))
  const challenge = Buffer.from(digest).toString('base64url')
  // Goes through a whole sign-in and returns a new code, read from the redirect to the app's own
  // URL scheme.
  const link = async () => {
    const response = await request('POST', '/auth/google/native', { code_challenge: challenge })
    const { url } = (await response.json()) as { url: string }
    const back = await site.fetch(new Request(`${url}/choose?person=mika`))
    const address = new URL(back.headers.get('location') ?? '')
    expect(address.protocol).toBe('com.korvalint.vantik:')
    return address.searchParams.get('code')
  }
  // Lacks the verifier. This attempt has a code of its own, so it can't affect the exchanges
  // below.
  expect((await request('POST', '/auth/exchange', { code: await link() })).status).toBe(401)
  const code = await link()
  const exchange = { code, code_verifier: verifier }
  expect((await request('POST', '/auth/exchange', exchange)).status).toBe(200)
  expect((await request('POST', '/auth/exchange', exchange)).status).toBe(401)
})

test('an injected fault applies to matching requests, as often as specified', async () => {
  const { request, site } = testClient()
  site.faults.add({
    path: '/presence/heartbeat',
    status: 503,
    code: 'SERVICE_UNAVAILABLE',
    times: 1,
  })
  expect((await request('POST', '/presence/heartbeat')).status).toBe(503)
  // The first request has used up the fault's single time.
  expect((await request('POST', '/presence/heartbeat')).status).toBe(204)
  expect((await request('GET', '/nowhere')).status).toBe(404)
})
