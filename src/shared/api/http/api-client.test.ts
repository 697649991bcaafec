import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { toast } from '@/shared/ui/toasts/toast'
import type { NativeReply } from '../native/native-http'
import { sendNativeRequest } from '../native/native-http'
import { type ApiRequestOptions, apiClient } from './api-client'
import { setAuthInterceptor } from './auth-interceptor'

vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))
vi.mock('../native/native-http', () => ({ sendNativeRequest: vi.fn() }))

const fetch = vi.fn<typeof globalThis.fetch>()
const unauthorized = vi.fn()
let stopListening: () => void

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('fetch', fetch)
  stopListening = setAuthInterceptor({
    confirmSession: async () => {},
    onUnauthorized: unauthorized,
  })
})
afterEach(() => {
  stopListening()
  vi.unstubAllGlobals()
})

const json = (body: unknown, status = 200, type = 'application/json') =>
  new Response(JSON.stringify(body), { status, headers: { 'Content-Type': type } })
const refusal = (status: number, code: string, more = {}) =>
  json({ error: { code, message: 'no', ...more } }, status)
const failure = (call: Promise<unknown>) =>
  call.then(
    () => expect.fail('the call succeeded'),
    (error: unknown) => error,
  )

describe('a refusal', () => {
  const forbidden = 'Доступ запрещён'
  test.each<[string, number, string, ApiRequestOptions, string[], number]>([
    ['is shown', 403, 'FORBIDDEN', {}, [forbidden], 0],
    ['is left to a caller who shows it', 403, 'FORBIDDEN', { skipErrorHandler: true }, [], 0],
    ['of an unknown viewer goes to the session', 401, 'UNAUTHORIZED', {}, [], 1],
    ['of the session’s own question does not', 401, 'UNAUTHORIZED', { sessionProbe: true }, [], 0],
    ['with another reason does not', 401, 'SESSION_EXPIRED', {}, [], 0],
  ])('%s', async (_name, status, code, options, toasts, notices) => {
    fetch.mockResolvedValue(refusal(status, code, { retry_after_seconds: 30 }))
    const error = await failure(apiClient.get('/thing', options))
    expect(error).toMatchObject({ name: 'AppError', code, status, retryAfterSeconds: 30 })
    await vi.dynamicImportSettled()
    expect(vi.mocked(toast.error).mock.calls).toEqual(toasts.map((text) => [text]))
    expect(unauthorized).toHaveBeenCalledTimes(notices)
  })
})

test.each<[string, () => Response, 'get' | 'empty', string]>([
  [
    'a gateway’s page',
    () => json('', 502, 'text/html'),
    'get',
    'API response is not application/json',
  ],
  ['a code nobody knows', () => refusal(404, 'GONE_FISHING'), 'get', 'Invalid API error payload'],
  [
    'a wait of half a second',
    () => refusal(429, 'RATE_LIMITED', { retry_after_seconds: 0.5 }),
    'get',
    'Invalid API error payload',
  ],
  [
    'nothing where JSON is due',
    () => new Response(null, { status: 204 }),
    'get',
    'JSON response is required',
  ],
  ['JSON where nothing is due', () => json({}), 'empty', 'HTTP 204 response is required'],
])('%s breaks the contract, without a toast', async (_name, reply, kind, cause) => {
  fetch.mockResolvedValue(reply())
  const call = kind === 'get' ? apiClient.get('/thing') : apiClient.empty('POST', '/thing')
  const error = await failure(call)
  expect(error).toMatchObject({ name: 'ApiProtocolError', status: reply().status })
  expect(error).toHaveProperty('cause.message', cause)
  expect(toast.error).not.toHaveBeenCalled()
})

test('a body of null is sent as JSON, an absent one not at all', async () => {
  fetch.mockImplementation(async () => json({ ok: 1 }, 201, 'Application/JSON; charset=utf-8'))
  expect(await apiClient.post('/thing', null)).toEqual({ ok: 1 })
  await apiClient.post('/thing')
  const sent = fetch.mock.calls.map(([, init]) => [
    init?.body,
    new Headers(init?.headers).get('Content-Type'),
  ])
  expect(sent).toEqual([
    ['null', 'application/json'],
    [null, null],
  ])
  expect(await failure(apiClient.post('/thing', 1n))).toBeInstanceOf(TypeError)
  expect(fetch).toHaveBeenCalledTimes(2)
})

describe('a caller who gives up gets the own reason, and nobody a toast', () => {
  const reason = new Error('left the page')
  test.each<[string, (controller: AbortController) => void]>([
    ['before sending', (controller) => controller.abort(reason)],
    [
      'while waiting',
      (controller) =>
        fetch.mockImplementation(async () => {
          controller.abort(reason)
          throw new TypeError('Failed to fetch')
        }),
    ],
    [
      'while the refusal is read',
      (controller) => {
        const reply = refusal(403, 'FORBIDDEN')
        const read = reply.arrayBuffer.bind(reply)
        reply.arrayBuffer = () => {
          controller.abort(reason)
          return read()
        }
        fetch.mockResolvedValue(reply)
      },
    ],
  ])('%s', async (_name, arrange) => {
    const controller = new AbortController()
    arrange(controller)
    expect(await failure(apiClient.get('/thing', { signal: controller.signal }))).toBe(reason)
    expect(toast.error).not.toHaveBeenCalled()
  })
})

describe('inside the phone shell', () => {
  const base64 = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64')
  const reply = (data: unknown, status = 200): NativeReply => ({
    status,
    headers: { 'content-type': 'application/json' },
    data,
  })
  beforeEach(() => vi.stubGlobal('androidBridge', {}))

  test.each([
    ['Base64', base64({ title: 'Ветер' })],
    ['the value, which the stock plugin has parsed', { title: 'Ветер' }],
  ])('calls go through its bridge, and JSON comes back as %s', async (_name, data) => {
    vi.mocked(sendNativeRequest).mockResolvedValue(reply(data))
    expect(await apiClient.patch('/thing', { a: 1 })).toEqual({ title: 'Ветер' })
    expect(sendNativeRequest).toHaveBeenCalledWith({
      url: '/api/v1/thing',
      method: 'PATCH',
      body: '{"a":1}',
      headers: { accept: 'application/json', 'content-type': 'application/json' },
    })
    expect(fetch).not.toHaveBeenCalled()
  })

  test.each([
    ['no body at all', reply(undefined), 'Native HTTP response is not encoded bytes'],
    ['a line break after the Base64', reply(`${base64([1])}\n`), 'Noncanonical Base64'],
    ['a status out of range', reply(base64({}), 600), 'Invalid HTTP status code'],
  ])('%s breaks the contract', async (_name, answer, cause) => {
    vi.mocked(sendNativeRequest).mockResolvedValue(answer)
    const error = await failure(apiClient.get('/thing'))
    expect(error).toMatchObject({ name: 'ApiProtocolError', status: answer.status })
    expect(error).toHaveProperty('cause.message', cause)
  })
})
