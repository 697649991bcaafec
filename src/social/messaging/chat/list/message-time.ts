/*
 * Formats a timestamp as hours and minutes on a 24-hour clock, sharing one formatter between
 * calls.
 */
import { localDateFormat } from '@/shared/ui/text/format-date-time'

const clock = localDateFormat('ru-RU', {
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
})

/** "09:05" in the viewer's time zone. */
export function formatMessageTime(timestamp: string): string {
  return clock.format(new Date(timestamp))
}
