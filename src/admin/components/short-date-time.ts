import { localDateFormat } from '@/shared/ui/text/format-date-time'

/** When something happened, in as few figures as a row has room for: "05.03.26, 14:07". */
export const shortDateTime = localDateFormat('ru-RU', {
  day: '2-digit',
  month: '2-digit',
  year: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
})
