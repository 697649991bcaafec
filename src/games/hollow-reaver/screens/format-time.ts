/** Formats seconds as minutes and seconds. */
export function formatTime(seconds: number): string {
  const whole = Math.floor(Math.max(0, seconds))
  const twoDigits = (value: number) => String(value).padStart(2, '0')
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`
}
