/** Minutes and seconds, as the clock and the results show them. */
export function formatTime(seconds: number): string {
  const whole = Math.floor(Math.max(0, seconds))
  const twoDigits = (value: number) => String(value).padStart(2, '0')
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`
}
