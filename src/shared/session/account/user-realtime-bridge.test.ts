import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { messageKeys, socialKeys } from '@/shared/api/query-keys'
import { fakeApi } from '../../../../tests/fake-api'
import {
  openUserRealtimeSocket,
  parseUserRealtimeEvent,
  refreshAfterEvent,
} from './user-realtime-bridge'

const api = fakeApi()

const anna = ['authenticated', 'anna'] as const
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
])('%s refreshes %j', (type, refreshed) => {
  const client = new QueryClient()
  for (const key of Object.values(shown)) client.setQueryData(key, 'seen')
  refreshAfterEvent(client, anna, parseUserRealtimeEvent({ type }))
  const isCurrent = (key: readonly unknown[]) => {
    const state = client.getQueryState(key)
    return state?.data === 'seen' && !state.isInvalidated
  }
  const stale = Object.entries(shown).filter(([, key]) => !isCurrent(key))
  expect(stale.map(([name]) => name)).toEqual(refreshed)
  client.clear()
})

test('frames and tickets that break their contract end the channel for good', async () => {
  expect(() => parseUserRealtimeEvent({ type: 'pong', at: 1 })).toThrow('Invalid user realtime')
  api.answer({ ticket: '+'.padEnd(43, 'x') })
  await expect(openUserRealtimeSocket(new AbortController().signal)).rejects.toMatchObject({
    retryable: false,
    cause: { message: 'Invalid user realtime ticket' },
  })
})
