import { viewerFormat } from '@/shared/ui/viewer-format'
import { isSameLocalDay } from '../chat/message-days'
import { formatMessageTime } from '../chat/message-time'

const week = 7 * 86_400_000
const weekday = viewerFormat('ru-RU', { weekday: 'short' })
const shortDate = viewerFormat('ru-RU', { day: 'numeric', month: 'short' })

/** When a conversation's last message was written: the hour today, the weekday this week, else the date. */
export function formatPreviewTime(timestamp: string): string {
  const written = new Date(timestamp)
  if (isSameLocalDay(written, new Date())) return formatMessageTime(timestamp)
  const isRecent = Date.now() - written.getTime() < week
  return (isRecent ? weekday : shortDate).format(written)
}
