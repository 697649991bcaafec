/**
 * Returns the id unchanged; zero, negatives, fractions, NaN and 2 ** 53 throw.
 */
export function requireAnimeId(id: number): number {
  if (!Number.isSafeInteger(id) || id <= 0) throw new TypeError('Некорректный идентификатор аниме')
  return id
}
