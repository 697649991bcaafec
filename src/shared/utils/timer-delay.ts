/** Browsers count a timer's milliseconds in 31 bits. One that is longer fires at once, again and again. */
const longestTimerMs = 2 ** 31 - 1

/**
 * As much of a delay that the server has named as one timer can wait for. After some 24 days the timer is early:
 * look at the clock again.
 */
export function clampTimerDelay(milliseconds: number): number {
  return Math.min(milliseconds, longestTimerMs)
}
