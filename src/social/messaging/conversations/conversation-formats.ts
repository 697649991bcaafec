import { viewerFormat } from '@/shared/ui/viewer-format'

/** A badge's count of unread messages. */
export function formatUnreadCount(count: number): string {
  return count > 99 ? '99+' : String(count)
}

const minute = 60_000
const shortDate = viewerFormat('ru-RU', { day: 'numeric', month: 'short' })

/** How old a message is, in as few letters as a small row has room for. */
export function formatConversationTime(timestamp: string): string {
  const written = new Date(timestamp)
  const minutes = Math.floor((Date.now() - written.getTime()) / minute)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (minutes < 1) return 'сейчас'
  if (minutes < 60) return `${minutes} мин`
  if (hours < 24) return `${hours} ч`
  if (days < 7) return `${days} д`
  return shortDate.format(written)
}
