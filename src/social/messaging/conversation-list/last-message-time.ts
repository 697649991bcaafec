import { localDateFormat } from '@/shared/ui/text/format-date-time'
import { isSameLocalDay } from '../chat/list/message-days'
import { formatMessageTime } from '../chat/list/message-time'

const minute = 60_000
const week = 7 * 24 * 60 * minute
const weekday = localDateFormat('ru-RU', { weekday: 'short' })
const shortDate = localDateFormat('ru-RU', { day: 'numeric', month: 'short' })

/** For the messages page: the time today, the weekday within a week, else the date. */
export function formatPreviewTime(timestamp: string): string {
  const date = new Date(timestamp)
  if (isSameLocalDay(date, new Date())) return formatMessageTime(timestamp)
  const isRecent = Date.now() - date.getTime() < week
  return (isRecent ? weekday : shortDate).format(date)
}

/** For the quick messages panel: a short relative time. */
export function formatConversationTime(timestamp: string): string {
  const date = new Date(timestamp)
  const minutes = Math.floor((Date.now() - date.getTime()) / minute)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (minutes < 1) return 'сейчас'
  if (minutes < 60) return `${minutes} мин`
  if (hours < 24) return `${hours} ч`
  if (days < 7) return `${days} д`
  return shortDate.format(date)
}
