/*
 * Checks how `mergeWatchChatMessages` orders, trims and replaces entries. The builders make
 * entries timed in seconds since the epoch, and `merge` reduces a result to its ids, so that an
 * expectation reads as an order. The last test calls the function directly, because it also looks
 * at the delivery status.
 */
import { expect, test } from 'vitest'
import {
  mergeWatchChatMessages,
  type WatchChatEntry,
  type WatchChatMessage,
} from './watch-chat-entries'

const sender = { id: 'mika', username: 'mika', name: null, avatar: null, is_admin: false }
const at = (second: number) => new Date(second * 1000).toISOString()
const message = (
  id: string,
  second: number,
  status: 'pending' | 'confirmed' = 'confirmed',
): WatchChatMessage => ({
  type: 'message',
  id,
  senderId: 'mika',
  sender,
  text: id,
  timestamp: at(second),
  own: true,
  delivery: { status },
})
const joined = (id: string, second: number): WatchChatEntry => ({
  type: 'system',
  id,
  user: sender,
  action: 'joined',
  timestamp: at(second),
})
const merge = (current: WatchChatEntry[], incoming: WatchChatEntry[], limit = 3) =>
  mergeWatchChatMessages(current, incoming, limit).map(({ id }) => id)

test('entries are sorted by time, then by id', () => {
  expect(merge([message('b', 2)], [message('a', 2), joined('c', 1)])).toEqual(['c', 'a', 'b'])
  // This is 00:00:01 UTC, a second before 'late', though as a plain string it would sort after it:
  // times have to be parsed before they are compared.
  const offset = { ...message('early', 0), timestamp: '1970-01-01T03:00:01+03:00' }
  expect(merge([message('late', 2)], [offset])).toEqual(['early', 'late'])
})

test('the oldest entries above the limit are dropped, but no unconfirmed messages', () => {
  // The limit of 3 counts a, b, c and d but not 'unsent', so the surplus is 1 and 'a' goes.
  const full = [message('unsent', 0, 'pending'), joined('a', 1), message('b', 2), message('c', 3)]
  expect(merge(full, [message('d', 4)])).toEqual(['unsent', 'b', 'c', 'd'])
})

test('the server’s copy replaces the optimistic message and sets its position', () => {
  const own = message('own', 1, 'pending')
  const merged = mergeWatchChatMessages([own, message('b', 2)], [message('own', 3)], 3)
  expect(merged.map(({ id }) => id)).toEqual(['b', 'own'])
  expect(merged[1]).toMatchObject({ delivery: { status: 'confirmed' } })
})
