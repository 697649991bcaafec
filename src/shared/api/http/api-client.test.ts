import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { toast } from '@/shared/ui/toasts/toast'
import type { NativeReply } from '../native/native-http'
import { sendNativeRequest } from '../native/native-http'
import { type ApiRequestOptions, apiClient } from './api-client'
import { setAuthInterceptor } from './auth-interceptor'

vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))
vi.mock('../native/native-http', () => ({ sendNativeRequest: vi.fn() }))

const fetch = vi.fn<typeof globalThis.fetch>()
const onUnauthorized = vi.fn()
let removeInterceptor: () => void

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('fetch', fetch)
  removeInterceptor = setAuthInterceptor({
    confirmSession: async () => {},
    onUnauthorized,
  })
})
afterEach(() => {
  removeInterceptor()
  vi.unstubAllGlobals()
})

const json = (body: unknown, status = 200, type = 'application/json') =>
  new Response(JSON.stringify(body), { status, headers: { 'Content-Type': type } })
const errorResponse = (status: number, code: string, more = {}) =>
  json({ error: { code, message: 'no', ...more } }, status)
const errorOf = (request: Promise<unknown>) =>
  request.then(
    () => expect.fail('the request succeeded'),
    (error: unknown) => error,
  )

describe('an error response', () => {
  const forbidden = 'Доступ запрещён'
  test.each<[string, number, string, ApiRequestOptions, string[], number]>([
    ['shows a toast', 403, 'FORBIDDEN', {}, [forbidden], 0],
    [
      'shows no toast if the caller handles it',
      403,
      'FORBIDDEN',
      { skipErrorHandler: true },
      [],
      0,
    ],
    ['UNAUTHORIZED starts a session check', 401, 'UNAUTHORIZED', {}, [], 1],
    [
      'UNAUTHORIZED for the session check itself does not',
      401,
      'UNAUTHORIZED',
      { sessionProbe: true },
      [],
      0,
    ],
    ['401 with another code does not', 401, 'SESSION_EXPIRED', {}, [], 0],
  ])('%s', async (_name, status, code, options, toasts, sessionChecks) => {
    fetch.mockResolvedValue(errorResponse(status, code, { retry_after_seconds: 30 }))
    const error = await errorOf(apiClient.get('/thing', options))
    expect(error).toMatchObject({ name: 'AppError', code, status, retryAfterSeconds: 30 })
    await vi.dynamicImportSettled()
    expect(vi.mocked(toast.error).mock.calls).toEqual(toasts.map((text) => [text]))
    expect(onUnauthorized).toHaveBeenCalledTimes(sessionChecks)
  })
})

test.each<[string, () => Response, 'get' | 'empty', string]>([
  [
    'an HTML page of a gateway',
    () => json('', 502, 'text/html'),
    'get',
    'API response is not application/json',
  ],
  [
    'an unknown error code',
    () => errorResponse(404, 'GONE_FISHING'),
    'get',
    'Invalid API error payload',
  ],
  [
    'a fractional retry_after_seconds',
    () => errorResponse(429, 'RATE_LIMITED', { retry_after_seconds: 0.5 }),
    'get',
    'Invalid API error payload',
  ],
  [
    'an empty body instead of JSON',
    () => new Response(null, { status: 204 }),
    'get',
    'JSON response is required',
  ],
  ['JSON instead of an empty body', () => json({}), 'empty', 'HTTP 204 response is required'],
])('%s is a protocol error without a toast', async (_name, response, kind, cause) => {
  fetch.mockResolvedValue(response())
  const request = kind === 'get' ? apiClient.get('/thing') : apiClient.empty('POST', '/thing')
  const error = await errorOf(request)
  expect(error).toMatchObject({ name: 'ApiProtocolError', status: response().status })
  expect(error).toHaveProperty('cause.message', cause)
  expect(toast.error).not.toHaveBeenCalled()
})

test('a null body is sent as JSON, a missing one is not sent', async () => {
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
  expect(await errorOf(apiClient.post('/thing', 1n))).toBeInstanceOf(TypeError)
  expect(fetch).toHaveBeenCalledTimes(2)
})

describe('an aborted request rejects with its abort reason, without a toast', () => {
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
      'while reading an error response',
      (controller) => {
        const response = errorResponse(403, 'FORBIDDEN')
        const read = response.arrayBuffer.bind(response)
        response.arrayBuffer = () => {
          controller.abort(reason)
          return read()
        }
        fetch.mockResolvedValue(response)
      },
    ],
  ])('%s', async (_name, arrange) => {
    const controller = new AbortController()
    arrange(controller)
    expect(await errorOf(apiClient.get('/thing', { signal: controller.signal }))).toBe(reason)
    expect(toast.error).not.toHaveBeenCalled()
  })
})

describe('in the native app', () => {
  const base64 = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64')
  const nativeResponse = (data: unknown, status = 200): NativeReply => ({
    status,
    headers: { 'content-type': 'application/json' },
    data,
  })
  beforeEach(() => vi.stubGlobal('androidBridge', {}))

  test.each([
    ['Base64', base64({ title: 'Ветер' })],
    ['a value parsed by the stock plugin', { title: 'Ветер' }],
  ])('requests go through Capacitor, and the JSON body is %s', async (_name, data) => {
    vi.mocked(sendNativeRequest).mockResolvedValue(nativeResponse(data))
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
    ['a missing body', nativeResponse(undefined), 'Native HTTP response is not encoded bytes'],
    ['a line break after the Base64', nativeResponse(`${base64([1])}\n`), 'Noncanonical Base64'],
    ['a status out of range', nativeResponse(base64({}), 600), 'Invalid HTTP status code'],
  ])('%s is a protocol error', async (_name, response, cause) => {
    vi.mocked(sendNativeRequest).mockResolvedValue(response)
    const error = await errorOf(apiClient.get('/thing'))
    expect(error).toMatchObject({ name: 'ApiProtocolError', status: response.status })
    expect(error).toHaveProperty('cause.message', cause)
  })
})
