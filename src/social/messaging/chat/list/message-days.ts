/*
 * Splits messages into calendar days of the viewer's time zone and names those days. Grouping and
 * the labels for today and yesterday share one day key, so they agree on where a day ends.
 */
import { localDateFormat } from '@/shared/ui/text/format-date-time'

interface DatedMessage {
  created_at: string
}

interface MessageDay<Message> {
  /** The calendar day in the viewer's time zone. */
  key: string
  /** The time of the day's first message. */
  date: string
  messages: Message[]
}

/**
 * Months count from 0, hence the 1: 5 March 2024 gives `2024-3-5`. Without padding the keys suit
 * comparison, not sorting.
 */
const dayKey = (date: Date) => `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`

export function isSameLocalDay(one: Date, other: Date): boolean {
  return dayKey(one) === dayKey(other)
}

export function groupMessagesByDay<Message extends DatedMessage>(
  messages: readonly Message[],
): MessageDay<Message>[] {
  const days: MessageDay<Message>[] = []
  for (const message of messages) {
    const key = dayKey(new Date(message.created_at))
    // Only the latest group is checked, so messages must come in order of time. A late message
    // from an earlier day would open a second group with the same key.
    const last = days.at(-1)
    if (last?.key === key) last.messages.push(message)
    else days.push({ key, date: message.created_at, messages: [message] })
  }
  return days
}

const dayAndMonth = localDateFormat('ru-RU', { day: 'numeric', month: 'long' })
const fullDate = localDateFormat('ru-RU', {
  day: 'numeric',
  month: 'long',
  year: 'numeric',
})

export function formatMessageDayLabel(timestamp: string): string {
  const date = new Date(timestamp)
  const now = new Date()
  if (isSameLocalDay(date, now)) return 'Сегодня'
  // Day 0 rolls back to the end of the previous month, so on 1 March this is the last day of
  // February. Subtracting 24 hours could miss the day when clocks change.
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1)
  if (isSameLocalDay(date, yesterday)) return 'Вчера'
  const isThisYear = date.getFullYear() === now.getFullYear()
  return (isThisYear ? dayAndMonth : fullDate).format(date)
}
