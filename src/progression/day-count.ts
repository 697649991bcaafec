import { formatRuNumber } from '@/shared/ui/format-number'
import { russianPlural } from '@/shared/ui/russian-plural'

export const dayForms = { one: 'день', few: 'дня', many: 'дней' }

export function formatDayCount(days: number): string {
  return `${formatRuNumber(days)} ${russianPlural(days, dayForms)}`
}
