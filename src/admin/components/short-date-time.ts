import { localDateFormat } from '@/shared/ui/text/format-date-time'

/** For example "05.03.26, 14:07". */
export const shortDateTime = localDateFormat('ru-RU', {
  day: '2-digit',
  month: '2-digit',
  year: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
})
