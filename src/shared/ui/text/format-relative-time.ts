/**
 * Turns a timestamp into a short Russian phrase relative to now, in the largest unit that fits the
 * distance.
 */
const relativeTime = new Intl.RelativeTimeFormat('ru', { style: 'short' })
const units = [
  ['day', 86_400_000],
  ['hour', 3_600_000],
  ['minute', 60_000],
] as const

/** "5 мин. назад" */
export function formatSocialRelativeTime(timestamp: string | number): string {
  const elapsed = new Date(timestamp).getTime() - Date.now()
  if (Number.isNaN(elapsed)) throw new TypeError('Invalid social event timestamp')
  // The first match wins, so `units` must run from longest to shortest; anything under a minute
  // falls back to seconds.
  const [unit, length] = units.find(([, size]) => Math.abs(elapsed) >= size) ?? ['second', 1000]
  return relativeTime.format(Math.trunc(elapsed / length), unit)
}
