const hour = 3_600_000
export const dayLength = 24 * hour
const offset = 3 * hour

/** The site's day, counted from the epoch. It begins at midnight in Moscow. */
export function moscowDay(time: number): number {
  return Math.floor((time + offset) / dayLength)
}

export function startOfMoscowDay(day: number): number {
  return day * dayLength - offset
}
