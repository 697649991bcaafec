/** A timer with a longer delay fires at once. */
const maxTimerDelayMs = 2 ** 31 - 1

/** With a clamped delay the timer fires after 24 days, too early: check the time again then. */
export function clampTimerDelay(milliseconds: number): number {
  return Math.min(milliseconds, maxTimerDelayMs)
}
