/*
 * Runs the hook against a fake `createReconnectingSocket`, which records the options of each call
 * in a shared list, together with mocked `stop` and `check` functions. The tests play the socket's
 * part by calling `onOpen` or `onMessage` on the newest record, and the page's part by dispatching
 * window events. A socket counts as running until its `stop` has been called.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { createReconnectingSocket, type ReconnectingSocketOptions } from './reconnecting-socket'
import { useReconnectingWebSocket } from './use-reconnecting-web-socket'

vi.mock('./reconnecting-socket', () => ({ createReconnectingSocket: vi.fn() }))

type FakeSocket = ReconnectingSocketOptions<unknown> & ReturnType<typeof createReconnectingSocket>
const sockets: FakeSocket[] = []
const last = () => sockets.at(-1) ?? expect.fail('no socket')
const running = () => sockets.filter(({ stop }) => vi.mocked(stop).mock.calls.length === 0)

beforeEach(() => {
  sockets.length = 0
  vi.mocked(createReconnectingSocket).mockImplementation((options) => {
    // The hook and the record get the same mocks, so a `stop` by the hook is what takes a socket
    // out of `running()`.
    const socket = { stop: vi.fn(), check: vi.fn(), send: () => true }
    sockets.push({ ...(options as ReconnectingSocketOptions<unknown>), ...socket })
    return socket
  })
})

const options = (key: string | null) => ({
  key,
  enabled: true,
  connect: () => new Promise<WebSocket>(() => {}),
  parseMessage: (value: unknown) => value,
  onMessage: vi.fn(),
  onConnectionError: vi.fn(),
})
const connect = (key: string | null) => renderHook(useReconnectingWebSocket, options(key))

test('a new key opens a new connection', async () => {
  const hook = await connect('anna')
  await act(async () => last().onOpen())
  expect(hook.result().isConnected).toBe(true)
  const { send } = hook.result()
  expect(send('hello')).toBe(true)

  const boris = options('boris')
  await hook.rerender(boris)
  expect(hook.result().isConnected).toBe(false)
  // This `send` was taken while the first key was connected. It must refuse now instead of
  // reaching the new key's socket.
  expect(send('for anna')).toBe(false)
  expect(running()).toEqual([last()])
  last().onMessage('hello')
  expect(boris.onMessage).toHaveBeenCalledWith('hello')

  await hook.rerender(options(null))
  expect(running()).toEqual([])
  expect(hook.result().send('nobody there')).toBe(false)
})

test('reconnects when the page is restored from the back/forward cache', async () => {
  await connect('anna')
  window.dispatchEvent(new Event('online'))
  expect(last().check).toHaveBeenCalledOnce()
  // The page may still stay after `beforeunload`, so the socket has to survive it.
  window.dispatchEvent(new Event('beforeunload'))
  expect(running()).toHaveLength(1)
  window.dispatchEvent(new Event('pagehide'))
  expect(running()).toHaveLength(0)
  await act(async () => {
    // A plain Event has no `persisted`, and without it the hook takes the page as freshly loaded.
    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  })
  expect(running()).toHaveLength(1)
})
