/*
 * Drives `createReconnectingSocket` with fake timers and a fake socket, so that backoff, heartbeat
 * and reconnecting can be checked to the millisecond. Each successful `connect` adds a socket to
 * the shared `sockets` list, whose length therefore counts the connections made. A test plays the
 * server by calling `open`, `receive` and `drop` on the last one, then looks at the callbacks and
 * at what was sent.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  ApiProtocolError,
  ApiTransportError,
  AppError,
  RealtimeConnectionError,
} from '../errors/api-errors'
import { createReconnectingSocket } from './reconnecting-socket'

class FakeSocket {
  /**
   * The code under test compares `readyState` with the global `WebSocket.OPEN`, which this class
   * replaces.
   */
  static readonly OPEN = 1
  readyState = 0
  readonly sent: string[] = []
  /**
   * Only records the call. It neither changes `readyState` nor fires `onclose`, so a test ends a
   * connection from the server's side with `drop`.
   */
  readonly close = vi.fn()
  /**
   * Replaced when the socket is attached. Until then events do nothing.
   */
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
const options = {
  connect: vi.fn<(signal: AbortSignal) => Promise<WebSocket>>(),
  parseMessage: vi.fn((value: unknown) => value as string | null),
  onMessage: vi.fn(),
  onOpen: vi.fn(),
  onConnectionError: vi.fn<(error: RealtimeConnectionError) => void>(),
}
/**
 * Lets the promise of `connect` settle without moving the clock.
 */
const settle = () => vi.advanceTimersByTimeAsync(0)
const last = () => sockets.at(-1) ?? expect.fail('no socket')

async function start() {
  const socket = createReconnectingSocket(options)
  await settle()
  return socket
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  // Emptied in place, because `last` and `connect` share this array.
  sockets.length = 0
  options.parseMessage.mockImplementation((value) => value as string | null)
  options.connect.mockImplementation(async () => {
    const socket = new FakeSocket()
    sockets.push(socket)
    return socket as unknown as WebSocket
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the backoff grows between attempts, and starts over after a connection', async () => {
  await start()
  // Doubling 4000 would give 8000, but the delay is capped at 5000.
  for (const delay of [1000, 2000, 4000, 5000, 5000]) {
    // The socket has never opened, so the delay isn't reset in between.
    last().drop(1006)
    const attempts = sockets.length
    await vi.advanceTimersByTimeAsync(delay - 1)
    expect(sockets).toHaveLength(attempts)
    await vi.advanceTimersByTimeAsync(1)
    expect(sockets).toHaveLength(attempts + 1)
  }
  last().open()
  // A normal close by the server is retried too, after the first delay again.
  last().drop(1000)
  await vi.advanceTimersByTimeAsync(1000)
  // The first socket, five retries, and one after the connection.
  expect(sockets).toHaveLength(7)
})

test('reports a lost connection and the end of reconnecting, but no failed attempts', async () => {
  await start()
  const reported = () => options.onConnectionError.mock.calls.map(([error]) => error.retryable)
  last().drop(1006)
  await vi.advanceTimersByTimeAsync(1000)
  // A failed attempt while the connection is already lost, so nothing is reported.
  last().drop(1006)
  expect(reported()).toEqual([true])
  await vi.advanceTimersByTimeAsync(2000)
  last().open()
  last().drop(1006)
  expect(reported()).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(1000)
  // This attempt never opened either, but a terminal code is reported anyway, because it ends the
  // reconnecting.
  last().drop(4001)
  expect(reported()).toEqual([true, true, false])
})

test.each<[string, boolean, () => unknown]>([
  ['no network', true, () => new ApiTransportError(new TypeError())],
  ['a rejected ticket', false, () => new AppError('FORBIDDEN', 'no', 403)],
  ['too many tickets', true, () => new AppError('RATE_LIMITED', 'no', 429)],
  ['a server error', true, () => new AppError('SERVICE_UNAVAILABLE', 'no', 503)],
  ['an HTML page of a gateway', true, () => new ApiProtocolError(502, new TypeError())],
  ['an invalid ticket', false, () => new ApiProtocolError(200, new TypeError())],
  ['a permanent error of the channel', false, () => new RealtimeConnectionError(false, null)],
])('%s: reconnects %s', async (_name, retryable, createError) => {
  // Only the first call fails. A retry gets a socket that stays silent, so there are exactly two
  // calls if the error is retryable.
  options.connect.mockRejectedValueOnce(createError())
  await start()
  expect(options.onConnectionError).toHaveBeenCalledOnce()
  expect(options.onConnectionError.mock.lastCall?.[0].retryable).toBe(retryable)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(options.connect).toHaveBeenCalledTimes(retryable ? 2 : 1)
})

describe('stops reconnecting', () => {
  test.each<[string, (socket: FakeSocket) => void]>([
    ['after a terminal close code', (socket) => socket.drop(4001)],
    ['after a binary message', (socket) => socket.receive(new ArrayBuffer(1))],
    ['after a message that isn’t JSON', (socket) => socket.receive('{')],
    [
      'when handling a message throws',
      (socket) => {
        options.onMessage.mockImplementation(() => {
          throw new Error()
        })
        socket.receive('"hello"')
      },
    ],
  ])('%s', async (_name, fail) => {
    await start()
    last().open()
    fail(last())
    // The failure has detached the socket, so this message must not even be parsed.
    last().receive('"late"')
    await vi.advanceTimersByTimeAsync(60_000)
    expect(options.onConnectionError.mock.calls.map(([error]) => error.retryable)).toEqual([false])
    expect(options.parseMessage).not.toHaveBeenCalledWith('late')
    expect(sockets).toHaveLength(1)
    // The ping timer has to be cleared too: a minute would have been enough for two pings.
    expect(last().sent).toEqual([])
  })
})

test('sends and receives JSON while connected, and pings', async () => {
  const socket = await start()
  // Dropped, not queued: it is missing from `sent` at the end.
  expect(socket.send({ early: true })).toBe(false)
  last().open()
  expect(socket.send({ type: 'play' })).toBe(true)
  // JSON has no BigInt. The error goes to the caller, and the connection survives.
  expect(() => socket.send(1n)).toThrow('WebSocket command is not JSON serializable')
  // Parsed to null, which is ignored, so `onMessage` gets only the next one.
  last().receive('null')
  last().receive('"hello"')
  expect(options.onMessage.mock.calls).toEqual([['hello']])
  await vi.advanceTimersByTimeAsync(30_000)
  expect(last().sent).toEqual(['{"type":"play"}', '{"type":"ping"}'])
  expect(options.onConnectionError).not.toHaveBeenCalled()
})

// Two pings may stay unanswered, and the next tick ends the connection. The message after the
// second tick sets the count back to 0, so the third and fourth ticks ping again and the fifth one
// fails.
test('reconnects after unanswered pings only', async () => {
  const socket = await start()
  last().open()
  const nextPing = () => vi.advanceTimersByTimeAsync(30_000)
  await nextPing()
  await nextPing()
  // An ignored message is a sign of life as well.
  last().receive('null')
  await nextPing()
  await nextPing()
  expect(options.onConnectionError).not.toHaveBeenCalled()
  await nextPing()
  expect(last().close).toHaveBeenCalledWith(1000)
  expect(options.onConnectionError.mock.lastCall?.[0].retryable).toBe(true)

  await vi.advanceTimersByTimeAsync(1000)
  expect(sockets).toHaveLength(2)
  last().open()
  socket.check()
  await vi.advanceTimersByTimeAsync(4999)
  // Arrives one millisecond before the timeout of 5000 and cancels it. The second `check` gets no
  // answer and fails.
  last().receive('null')
  await vi.advanceTimersByTimeAsync(1)
  expect(options.onConnectionError).toHaveBeenCalledOnce()
  socket.check()
  await vi.advanceTimersByTimeAsync(5000)
  expect(options.onConnectionError).toHaveBeenCalledTimes(2)
})

test('after `stop` a late socket is closed without reports', async () => {
  const socket = createReconnectingSocket(options)
  // `connect` has been called but hasn't settled yet, so its socket arrives after the stop.
  socket.stop()
  await settle()
  expect(last().close).toHaveBeenCalledWith(1000)
  // No handlers were attached to the late socket, so its events reach nobody.
  last().open()
  last().drop(1006)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(options.connect.mock.lastCall?.[0].aborted).toBe(true)
  expect(sockets).toHaveLength(1)
  expect(options.onOpen).not.toHaveBeenCalled()
  expect(options.onConnectionError).not.toHaveBeenCalled()
})
