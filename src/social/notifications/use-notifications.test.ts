/*
 * Tests the notifications hook against a stubbed fetch, and the link chosen for each notification
 * type. The stub shares three variables with the tests: the unread count, a failure switch and the
 * list of command methods received. They are reset before each test, so a test only changes what
 * it needs and then checks which commands were sent.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { NotificationResponse } from '@/shared/contracts/notifications.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { toast } from '@/shared/ui/toasts/toast'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import { notificationTarget } from './notification-target'
import { useNotifications } from './use-notifications'

const session = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { success: vi.fn(), error: vi.fn() } }))

const id = '7d0f3c4e-0000-4000-8000-000000000001'
/**
 * The base notification for the list response and for the link cases below, which override single
 * fields.
 */
const follower = {
  id,
  actor_username: 'boris',
  actor_name: null,
  actor_avatar: null,
  is_read: false,
  created_at: '2026-03-01T00:00:01Z',
  type: 'new_follower',
  post_id: null,
  message_id: null,
  room_id: null,
  anime_id: null,
} as const

/** A mock server that counts unread notifications and may reject commands. */
let unread: number
let isFailing: boolean
let commands: string[]
beforeEach(() => {
  unread = 3
  isFailing = false
  commands = []
  // The count's URL is checked first because that request is a GET too and would otherwise be
  // answered with the list.
  vi.stubGlobal('fetch', async (url: string, { method = '' }: RequestInit) => {
    if (url.endsWith('/unread-count')) return Response.json({ count: unread })
    if (method === 'GET') return Response.json({ items: [follower], unread_count: unread })
    // Recorded before the failure check, so rejected commands are counted as well.
    commands.push(method)
    if (isFailing) {
      return Response.json({ error: { code: 'RATE_LIMITED', message: '' } }, { status: 429 })
    }
    // Only a successful command clears the count, and both mark-read and clear do so.
    unread = 0
    return new Response(null, { status: 204 })
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

test('opening the panel marks notifications as read once', async () => {
  // The cast widens the argument's type from false to boolean, so that rerender(true) compiles.
  const { result, rerender, unmount } = await renderQueryHook(useNotifications, false as boolean)
  await flushQueries()
  expect(result().unreadCount.data).toBe(3)
  // The list isn't loaded while the panel is closed, although the count is.
  expect(result().list.data).toBeUndefined()
  await rerender(true)
  await flushQueries()
  expect(commands).toEqual(['POST'])
  expect(result().unreadCount.data).toBe(0)
  expect(result().commands).toMatchObject({ pending: false, error: null })
  await unmount()
})

test('a failed command isn’t retried automatically, and only one runs at a time', async () => {
  isFailing = true
  const { result, unmount } = await renderQueryHook(useNotifications, true)
  await flushQueries()
  expect(result().commands.error).toMatchObject({ status: 429 })
  // Three notifications are still unread after the 429, yet there is one POST: the stored error
  // keeps the effect from sending another.
  expect(commands).toEqual(['POST'])
  isFailing = false
  // Both calls start before either has finished. The second is dropped, which leaves one DELETE
  // and one success toast.
  await act(() => Promise.all([result().commands.run('clear'), result().commands.run('clear')]))
  await flushQueries()
  expect(commands).toEqual(['POST', 'DELETE'])
  expect(toast.success).toHaveBeenCalledExactlyOnceWith('Уведомления очищены')
  expect(toast.error).not.toHaveBeenCalled()
  await unmount()
})

test.each<[Partial<NotificationResponse>, string | null]>([
  [{}, '/user/boris'],
  [{ actor_username: null }, null],
  [{ type: 'follow_request' }, '/user/anna?social=pending'],
  [{ type: 'direct_message' }, '/messages/boris'],
  [{ type: 'direct_message', actor_username: null }, null],
  [{ type: 'global_mention' }, '/messages/channel/global'],
  [{ type: 'watch_mention', anime_id: 7, room_id: id }, `/anime/7?watchRoom=${id}`],
  [{ type: 'profile_post_created', post_id: id }, `/posts/${id}`],
])('%j links to %s', (changes, target) => {
  // Without changes this is a new_follower from boris, so the empty case expects /user/boris.
  const notification = { ...follower, ...changes } as NotificationResponse
  expect(notificationTarget(notification, 'anna')).toBe(target)
})
