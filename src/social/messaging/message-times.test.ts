/*
 * Checks how message times, day headings, unread counts and message groups are shown, mostly at
 * their boundaries. The clock is frozen, since the relative labels depend on the current time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formatMessageDayLabel, groupMessagesByDay } from './chat/list/message-days'
import { messageGroupFlags } from './chat/list/message-groups'
import { formatMessageTime } from './chat/list/message-time'
import { formatConversationTime } from './conversation-list/last-message-time'
import { formatUnreadCount } from './conversation-list/unread-count'

/**
 * Five minutes past midnight on New Year's Day, local time, so yesterday already lies in another
 * year.
 */
const now = new Date(2027, 0, 1, 0, 5)
beforeEach(() => {
  vi.useFakeTimers({ now })
})
afterEach(() => {
  vi.useRealTimers()
})

/** A local time as the server sends it. */
const at = (...parts: [number, number, number, number?, number?]) =>
  new Date(...parts).toISOString()

test('short relative times and unread counts', () => {
  const second = 1000
  const hour = 3600 * second
  const ago = (time: number) => formatConversationTime(new Date(+now - time).toISOString())
  // A time 30 seconds ahead still counts as now. Each unit starts exactly at its boundary: 59
  // seconds is now, 60 is one minute.
  expect(
    [-30 * second, 59 * second, 60 * second, hour - 1, hour, 24 * hour - 1, 24 * hour].map(ago),
  ).toEqual(['сейчас', 'сейчас', '1 мин', '59 мин', '1 ч', '23 ч', '1 д'])
  // At 168 hours, seven full days, the label changes from a relative one to the date.
  expect([168 * hour - 1, 168 * hour].map(ago)).toEqual(['6 д', '25 дек.'])
  expect([0, 99, 100].map(formatUnreadCount)).toEqual(['0', '99', '99+'])
})

test('day labels across the turn of the year', () => {
  // 31 December 00:01 is more than 24 hours ago but still yesterday, as calendar days count. The
  // year appears only when it differs from the current one.
  expect(
    [at(2027, 0, 1), at(2026, 11, 31, 0, 1), at(2026, 11, 30), at(2027, 2, 5)].map(
      formatMessageDayLabel,
    ),
  ).toEqual(['Сегодня', 'Вчера', '30 декабря 2026 г.', '5 марта'])
  expect(formatMessageTime(at(2027, 0, 1, 0, 5))).toBe('00:05')
})

test('a new day starts a new message group', () => {
  const sent = (sender_id: string, created_at: string) => ({ sender_id, created_at })
  const messages = [
    sent('mika', at(2026, 11, 31, 23, 58)),
    sent('mika', at(2026, 11, 31, 23, 59)),
    sent('mika', at(2027, 0, 1, 0, 1)),
    sent('rin', at(2027, 0, 1, 0, 2)),
  ]
  // Neighbours are looked up within the day, so its first and last messages have undefined on one
  // side.
  const groups = groupMessagesByDay(messages).map((day) =>
    day.messages.map((message, index) =>
      messageGroupFlags(day.messages[index - 1], message, day.messages[index + 1]),
    ),
  )
  const flags = (isFirstInGroup: boolean, isLastInGroup: boolean) => ({
    isFirstInGroup,
    isLastInGroup,
  })
  // The messages at 23:59 and 00:01 come from one sender two minutes apart, yet midnight splits
  // them. The change of sender then splits the second day.
  expect(groups).toEqual([
    [flags(true, false), flags(false, true)],
    [flags(true, true), flags(true, true)],
  ])
})
