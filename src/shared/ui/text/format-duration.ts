/**
 * Turns a number of seconds into clock-style text, rounding down and showing hours only from one
 * hour on.
 */
const twoDigits = (value: number) => String(value).padStart(2, '0')

/** "04:09", "01:30:00" */
export function formatDuration(seconds: number): string {
  if (!Number.isFinite(seconds) || seconds <= 0) return '00:00'
  const whole = Math.floor(seconds)
  const hours = Math.floor(whole / 3600)
  // 3725.9 s becomes 3725: 1 hour and 125 s, so the parts are 2 and 5 and the text "01:02:05".
  const parts = [Math.floor((whole % 3600) / 60), whole % 60]
  return (hours > 0 ? [hours, ...parts] : parts).map(twoDigits).join(':')
}
