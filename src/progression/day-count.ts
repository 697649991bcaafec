/*
 * Formats a number of days in Russian with the matching noun form, as in "3 дня" or "11 дней".
 */
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { russianPlural } from '@/shared/ui/text/russian-plural'

export const dayForms = { one: 'день', few: 'дня', many: 'дней' }

export function formatDayCount(days: number): string {
  return `${formatRuNumber(days)} ${russianPlural(days, dayForms)}`
}
