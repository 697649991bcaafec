/** "1 ч 30 мин", to the nearest minute. */
export function formatWatchTime(seconds: number): string {
  const minutes = Math.round(seconds / 60)
  const hours = Math.floor(minutes / 60)
  const rest = minutes % 60
  if (hours === 0) return `${rest} мин`
  return rest === 0 ? `${hours} ч` : `${hours} ч ${rest} мин`
}

// Dates without a time must not shift with the viewer's time zone.
const timeZone = 'UTC'
const longDate = new Intl.DateTimeFormat('ru', {
  weekday: 'short',
  day: 'numeric',
  month: 'long',
  timeZone,
})
const shortDate = new Intl.DateTimeFormat('ru', { day: 'numeric', month: 'short', timeZone })

export const formatLongDay = (day: string) => longDate.format(new Date(day))
export const formatShortDay = (day: string) => shortDate.format(new Date(day))
