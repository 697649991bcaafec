import { localDateFormat } from '@/shared/ui/text/format-date-time'

interface DatedMessage {
  created_at: string
}

interface MessageDay<Message> {
  /** The viewer's calendar day. */
  key: string
  /** When its first message was written. */
  date: string
  messages: Message[]
}

const dayKey = (date: Date) => `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`

export function isSameLocalDay(one: Date, other: Date): boolean {
  return dayKey(one) === dayKey(other)
}

/** Cuts messages in the order of time into the viewer's days. */
export function groupMessagesByDay<Message extends DatedMessage>(
  messages: readonly Message[],
): MessageDay<Message>[] {
  const days: MessageDay<Message>[] = []
  for (const message of messages) {
    const key = dayKey(new Date(message.created_at))
    const last = days.at(-1)
    if (last?.key === key) last.messages.push(message)
    else days.push({ key, date: message.created_at, messages: [message] })
  }
  return days
}

interface SentMessage {
  sender_id: string
}

/** Where a message stands in a run of one sender. Its neighbours are those of the same day. */
export function messageGroupFlags(
  previous: SentMessage | undefined,
  { sender_id }: SentMessage,
  next: SentMessage | undefined,
) {
  return {
    isFirstInGroup: previous?.sender_id !== sender_id,
    isLastInGroup: next?.sender_id !== sender_id,
  }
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
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1)
  if (isSameLocalDay(date, yesterday)) return 'Вчера'
  const isThisYear = date.getFullYear() === now.getFullYear()
  return (isThisYear ? dayAndMonth : fullDate).format(date)
}
