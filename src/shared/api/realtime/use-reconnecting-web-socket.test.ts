import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { createReconnectingSocket, type ReconnectingSocketOptions } from './reconnecting-socket'
import { useReconnectingWebSocket } from './use-reconnecting-web-socket'

vi.mock('./reconnecting-socket', () => ({ createReconnectingSocket: vi.fn() }))

type Made = ReconnectingSocketOptions<unknown> & ReturnType<typeof createReconnectingSocket>
const made: Made[] = []
const last = () => made.at(-1) ?? expect.fail('no socket')
const running = () => made.filter(({ stop }) => vi.mocked(stop).mock.calls.length === 0)

beforeEach(() => {
  made.length = 0
  vi.mocked(createReconnectingSocket).mockImplementation((options) => {
    const socket = { stop: vi.fn(), check: vi.fn(), send: () => true }
    made.push({ ...(options as ReconnectingSocketOptions<unknown>), ...socket })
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
const listen = (key: string | null) => renderHook(useReconnectingWebSocket, options(key))

test('each key has a connection of its own', async () => {
  const hook = await listen('anna')
  await act(async () => last().onOpen())
  expect(hook.result().isConnected).toBe(true)
  const { send } = hook.result()
  expect(send('hello')).toBe(true)

  const boris = options('boris')
  await hook.rerender(boris)
  expect(hook.result().isConnected).toBe(false)
  expect(send('for anna')).toBe(false)
  expect(running()).toEqual([last()])
  last().onMessage('hello')
  expect(boris.onMessage).toHaveBeenCalledWith('hello')

  await hook.rerender(options(null))
  expect(running()).toEqual([])
  expect(hook.result().send('nobody there')).toBe(false)
})

test('a page that comes back from the history connects again', async () => {
  await listen('anna')
  window.dispatchEvent(new Event('online'))
  expect(last().check).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('beforeunload'))
  expect(running()).toHaveLength(1)
  window.dispatchEvent(new Event('pagehide'))
  expect(running()).toHaveLength(0)
  await act(async () => {
    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  })
  expect(running()).toHaveLength(1)
})
