import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  ApiProtocolError,
  ApiTransportError,
  AppError,
  RealtimeConnectionError,
} from '../errors/api-errors'
import { createReconnectingSocket } from './reconnecting-socket'

class FakeSocket {
  static readonly OPEN = 1
  readyState = 0
  readonly sent: string[] = []
  readonly close = vi.fn()
  onopen = () => {}
  onmessage = (_event: unknown) => {}
  onclose = (_event: unknown) => {}

  open(): void {
    this.readyState = 1
    this.onopen()
  }
  receive(data: unknown): void {
    this.onmessage({ data })
  }
  drop(code: number): void {
    this.readyState = 3
    this.onclose({ code })
  }
  send(text: string): void {
    this.sent.push(text)
  }
}

const sockets: FakeSocket[] = []
const owner = {
  connect: vi.fn<(signal: AbortSignal) => Promise<WebSocket>>(),
  parseMessage: vi.fn((value: unknown) => value as string | null),
  onMessage: vi.fn(),
  onOpen: vi.fn(),
  onConnectionError: vi.fn<(error: RealtimeConnectionError) => void>(),
}
const settle = () => vi.advanceTimersByTimeAsync(0)
const last = () => sockets.at(-1) ?? expect.fail('no socket')

async function start() {
  const socket = createReconnectingSocket(owner)
  await settle()
  return socket
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  sockets.length = 0
  owner.parseMessage.mockImplementation((value) => value as string | null)
  owner.connect.mockImplementation(async () => {
    const socket = new FakeSocket()
    sockets.push(socket)
    return socket as unknown as WebSocket
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('tries again after growing waits, and after a connection from the start', async () => {
  await start()
  for (const wait of [1000, 2000, 4000, 5000, 5000]) {
    last().drop(1006)
    const attempts = sockets.length
    await vi.advanceTimersByTimeAsync(wait - 1)
    expect(sockets).toHaveLength(attempts)
    await vi.advanceTimersByTimeAsync(1)
    expect(sockets).toHaveLength(attempts + 1)
  }
  last().open()
  last().drop(1000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(sockets).toHaveLength(7)
})

test('tells when the line is lost and when it is given up, not of each attempt', async () => {
  await start()
  const told = () => owner.onConnectionError.mock.calls.map(([error]) => error.retryable)
  last().drop(1006)
  await vi.advanceTimersByTimeAsync(1000)
  last().drop(1006)
  expect(told()).toEqual([true])
  await vi.advanceTimersByTimeAsync(2000)
  last().open()
  last().drop(1006)
  expect(told()).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(1000)
  last().drop(4001)
  expect(told()).toEqual([true, true, false])
})

test.each<[string, boolean, () => unknown]>([
  ['no network', true, () => new ApiTransportError(new TypeError())],
  ['a ticket refused', false, () => new AppError('FORBIDDEN', 'no', 403)],
  ['too many tickets', true, () => new AppError('RATE_LIMITED', 'no', 429)],
  ['a broken server', true, () => new AppError('SERVICE_UNAVAILABLE', 'no', 503)],
  ['a gateway’s page', true, () => new ApiProtocolError(502, new TypeError())],
  ['a ticket that is none', false, () => new ApiProtocolError(200, new TypeError())],
  ['what the channel calls final', false, () => new RealtimeConnectionError(false, null)],
])('%s: tries again %s', async (_name, retryable, failure) => {
  owner.connect.mockRejectedValueOnce(failure())
  await start()
  expect(owner.onConnectionError).toHaveBeenCalledOnce()
  expect(owner.onConnectionError.mock.lastCall?.[0].retryable).toBe(retryable)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(owner.connect).toHaveBeenCalledTimes(retryable ? 2 : 1)
})

describe('ends for good', () => {
  test.each<[string, (socket: FakeSocket) => void]>([
    ['when the server says so', (socket) => socket.drop(4001)],
    ['on a binary frame', (socket) => socket.receive(new ArrayBuffer(1))],
    ['on a frame that is no JSON', (socket) => socket.receive('{')],
    [
      'when a message can’t be handled',
      (socket) => {
        owner.onMessage.mockImplementation(() => {
          throw new Error()
        })
        socket.receive('"hello"')
      },
    ],
  ])('%s', async (_name, breakIt) => {
    await start()
    last().open()
    breakIt(last())
    last().receive('"late"')
    await vi.advanceTimersByTimeAsync(60_000)
    expect(owner.onConnectionError.mock.calls.map(([error]) => error.retryable)).toEqual([false])
    expect(owner.parseMessage).not.toHaveBeenCalledWith('late')
    expect(sockets).toHaveLength(1)
    expect(last().sent).toEqual([])
  })
})

test('speaks JSON while it is open, and pings', async () => {
  const socket = await start()
  expect(socket.send({ early: true })).toBe(false)
  last().open()
  expect(socket.send({ type: 'play' })).toBe(true)
  expect(() => socket.send(1n)).toThrow('WebSocket command is not JSON serializable')
  last().receive('null')
  last().receive('"hello"')
  expect(owner.onMessage.mock.calls).toEqual([['hello']])
  await vi.advanceTimersByTimeAsync(30_000)
  expect(last().sent).toEqual(['{"type":"play"}', '{"type":"ping"}'])
  expect(owner.onConnectionError).not.toHaveBeenCalled()
})

test('a connection that has gone silent is replaced, and a quiet one isn’t', async () => {
  const socket = await start()
  last().open()
  const regularPing = () => vi.advanceTimersByTimeAsync(30_000)
  await regularPing()
  await regularPing()
  last().receive('null')
  await regularPing()
  await regularPing()
  expect(owner.onConnectionError).not.toHaveBeenCalled()
  await regularPing()
  expect(last().close).toHaveBeenCalledWith(1000)
  expect(owner.onConnectionError.mock.lastCall?.[0].retryable).toBe(true)

  await vi.advanceTimersByTimeAsync(1000)
  expect(sockets).toHaveLength(2)
  last().open()
  socket.check()
  await vi.advanceTimersByTimeAsync(4999)
  last().receive('null')
  await vi.advanceTimersByTimeAsync(1)
  expect(owner.onConnectionError).toHaveBeenCalledOnce()
  socket.check()
  await vi.advanceTimersByTimeAsync(5000)
  expect(owner.onConnectionError).toHaveBeenCalledTimes(2)
})

test('once stopped, it closes even a socket that comes late and reports nothing', async () => {
  const socket = createReconnectingSocket(owner)
  socket.stop()
  await settle()
  expect(last().close).toHaveBeenCalledWith(1000)
  last().open()
  last().drop(1006)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(owner.connect.mock.lastCall?.[0].aborted).toBe(true)
  expect(sockets).toHaveLength(1)
  expect(owner.onOpen).not.toHaveBeenCalled()
  expect(owner.onConnectionError).not.toHaveBeenCalled()
})
