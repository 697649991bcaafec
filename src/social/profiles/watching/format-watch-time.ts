/** "1 ч 30 мин", to the nearest minute. */
export function formatWatchTime(seconds: number): string {
  const minutes = Math.round(seconds / 60)
  const hours = Math.floor(minutes / 60)
  const rest = minutes % 60
  if (hours === 0) return `${rest} мин`
  return rest === 0 ? `${hours} ч` : `${hours} ч ${rest} мин`
}

// A date is the same date wherever it is read.
const timeZone = 'UTC'
const long = new Intl.DateTimeFormat('ru', {
  weekday: 'short',
  day: 'numeric',
  month: 'long',
  timeZone,
})
const short = new Intl.DateTimeFormat('ru', { day: 'numeric', month: 'short', timeZone })

export const formatLongDay = (day: string) => long.format(new Date(day))
export const formatShortDay = (day: string) => short.format(new Date(day))
