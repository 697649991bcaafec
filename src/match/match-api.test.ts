/*
 * Runs the match API against a fake server and a fake `WebSocket` that only records the addresses
 * it is given. The tests check what is sent, which answers are refused and when a socket opens.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setRequestOrigin } from '@/shared/env'
import { fakeApi } from '../../tests/support/unit/fake-api'
import { finishMatchSession, joinMatchSession, openMatchSocket } from './match-api'

const api = fakeApi()
const sockets: string[] = []
beforeEach(() => {
  sockets.length = 0
  class FakeSocket {
    constructor(url: string) {
      sockets.push(url)
    }
  }
  vi.stubGlobal('WebSocket', FakeSocket)
})
afterEach(() => {
  setRequestOrigin('')
})

const { signal } = new AbortController()
const session = { id: 's', code: 'K7FQ2M', creator_id: 'mika', partner_id: 'rin' }

test('a code is sent in capitals, and only if it is valid', async () => {
  api.answer(session)
  expect(await joinMatchSession('k7fq2m', signal)).toEqual(session)
  expect(api.calls).toMatchObject([
    { request: 'POST /match/sessions/join', body: { code: 'K7FQ2M' } },
  ])
  // Codes aren't trimmed, so the leading space fails the validation. That happens before the
  // request, and the count of calls stays at 1.
  await expect(joinMatchSession(' K7FQ2M', signal)).rejects.toThrow('Некорректный код сессии')
  expect(api.calls).toHaveLength(1)
})

test("finishing a session needs the server's confirmation", async () => {
  api.answer({ ok: false })
  await expect(finishMatchSession('s', signal)).rejects.toThrow('подтверждение')
})

test('each socket has its own ticket, and none opens after an abort', async () => {
  setRequestOrigin('https://vantik.example')
  // Pads the two characters to 43 in all. The same ticket with one more character is refused
  // below.
  const ticket = '_-'.padEnd(43, 'x')
  api.answer({ ticket })
  await openMatchSocket('a/b?c', signal)
  // Unencoded, the slash in `a/b?c` would add a path segment and the question mark would start the
  // query.
  const path = '/match/sessions/a%2Fb%3Fc/ws'
  expect(api.calls).toMatchObject([{ request: `POST https://vantik.example${path}-ticket` }])
  expect(sockets).toEqual([`wss://vantik.example/api/v1${path}?ticket=${ticket}`])

  const controller = new AbortController()
  const opening = openMatchSocket('s', controller.signal)
  // The abort arrives while the opening is still under way, and its reason itself becomes the
  // rejection.
  controller.abort('gone')
  await expect(opening).rejects.toBe('gone')
  api.answer({ ticket: `${ticket}x` })
  await expect(openMatchSocket('s', signal)).rejects.toMatchObject({ retryable: false })
  // The one socket is from the first opening; neither the aborted one nor the one with the bad
  // ticket added another.
  expect(sockets).toHaveLength(1)
})
