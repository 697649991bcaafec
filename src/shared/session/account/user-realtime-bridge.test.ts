/*
 * Tests the realtime events, the opening of the socket and the toasts of the bridge without a
 * server. Events run against a real `QueryClient` with cached entries, the ticket comes from the
 * fake API, and the WebSocket hook is mocked, so that the last test can call the bridge's
 * callbacks itself.
 */
import { QueryClient } from '@tanstack/react-query'
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { RealtimeConnectionError } from '@/shared/api/errors/api-errors'
import { messageKeys, socialKeys } from '@/shared/api/queries/query-keys'
import { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { toast } from '@/shared/ui/toasts/toast'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import { renderQueryHook } from '../../../../tests/support/unit/render-query-hook'
import {
  handleRealtimeEvent,
  openUserRealtimeSocket,
  parseUserRealtimeEvent,
  UserRealtimeBridge,
} from './user-realtime-bridge'

vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn(), dismiss: vi.fn() } }))
// `reconnect` is declared below, but the mock reads it only when the hook is called, which is
// after the module has run.
vi.mock('@/shared/api/realtime/use-reconnecting-web-socket', () => ({
  useReconnectingWebSocket: vi.fn(() => ({ reconnect })),
}))
const reconnect = vi.fn()

const api = fakeApi()

const anna = ['authenticated', 'anna'] as const
/**
 * The last entry belongs to another account, and none of the events may touch it.
 */
const shown = {
  thread: messageKeys.conversation('boris', anna),
  unread: socialKeys.notificationsUnreadCount(anna),
  chat: messageKeys.globalChat(anna),
  feed: socialKeys.feed(anna),
  feedOfAnother: socialKeys.feed(['authenticated', 'boris']),
}

test.each([
  ['direct_messages_changed', ['thread', 'unread']],
  ['notifications_changed', ['unread']],
  ['global_chat_changed', ['chat']],
  ['social_access_changed', ['thread', 'unread', 'chat', 'feed']],
  ['pong', []],
])('%s invalidates %j', (type, invalidated) => {
  const client = new QueryClient()
  for (const key of Object.values(shown)) client.setQueryData(key, 'cached')
  handleRealtimeEvent(client, anna, parseUserRealtimeEvent({ type }))
  // A query is current only if it still has its data and isn't invalidated, so both resetting and
  // invalidating are noticed.
  const isCurrent = (key: readonly unknown[]) => {
    const state = client.getQueryState(key)
    return state?.data === 'cached' && !state.isInvalidated
  }
  const stale = Object.entries(shown).filter(([, key]) => !isCurrent(key))
  expect(stale.map(([name]) => name)).toEqual(invalidated)
  client.clear()
})

test('invalid messages and tickets end the connection for good', async () => {
  // A `pong` without other properties is accepted in the cases above, so it is the extra property
  // that makes this one invalid.
  expect(() => parseUserRealtimeEvent({ type: 'pong', at: 1 })).toThrow('Invalid user realtime')
  api.answer({ ticket: '+'.padEnd(43, 'x') })
  await expect(openUserRealtimeSocket(new AbortController().signal)).rejects.toMatchObject({
    retryable: false,
    cause: { message: 'Invalid user realtime ticket' },
  })
})

test('a toast reports a lost connection, the end of reconnecting, and a failed manual retry', async () => {
  const { unmount } = await renderQueryHook(UserRealtimeBridge, { userId: 'anna' })
  // The options of the latest render, so that the callbacks are the ones in use.
  const channel = () => vi.mocked(useReconnectingWebSocket).mock.lastCall?.[0]
  const fail = (retryable: boolean) =>
    act(async () => channel()?.onConnectionError(new RealtimeConnectionError(retryable, null)))
  const toasts = () => vi.mocked(toast.error).mock.calls.map(([text]) => text)
  const reconnecting = 'Нет соединения. Пробуем снова…'
  await fail(true)
  expect(toasts()).toEqual([reconnecting])
  await fail(false)
  expect(toasts()).toEqual([reconnecting, 'Не удалось подключиться. Попробуйте ещё раз.'])

  // The button belongs to the last toast, and clicking it must reach the hook's `reconnect`.
  const [, options] = vi.mocked(toast.error).mock.lastCall ?? []
  await act(async () => options?.action?.onClick())
  expect(reconnect).toHaveBeenCalledOnce()
  // The same failure after a manual retry is reported again, or the click would seem to do
  // nothing.
  await fail(false)
  expect(toasts()).toHaveLength(3)
  await unmount()
})
