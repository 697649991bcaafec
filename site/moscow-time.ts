const hour = 3_600_000
export const dayLength = 24 * hour
const offset = 3 * hour

/** The number of days since the epoch, in Moscow time. */
export function moscowDay(time: number): number {
  return Math.floor((time + offset) / dayLength)
}

export function startOfMoscowDay(day: number): number {
  return day * dayLength - offset
}
