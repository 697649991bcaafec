import { localDateFormat } from '@/shared/ui/text/format-date-time'

const clock = localDateFormat('ru-RU', {
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
})

/** When a message was written, by the viewer's own clock: "09:05". */
export function formatMessageTime(timestamp: string): string {
  return clock.format(new Date(timestamp))
}
