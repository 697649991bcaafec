/*
 * Looks up progression ranks in the shared config, by code or by icon level, and holds the light,
 * base and shadow colours of each metal. Both lookups throw when nothing matches, so callers can
 * use the result unchecked.
 */
import { type ProgressionRank, progressionConfig } from '@/shared/contracts/tables/progression'

export const metalPalettes = {
  copper: { light: '#ffe4cf', base: '#c58a62', shadow: '#654430' },
  silver: { light: '#f3fbff', base: '#a6bccb', shadow: '#43586b' },
  gold: { light: '#fff1c7', base: '#d4af66', shadow: '#70532e' },
  dark: { light: '#d5d3eb', base: '#777792', shadow: '#333146' },
  platinum: { light: '#fff8e4', base: '#ddd4b3', shadow: '#737282' },
} as const

export function findProgressionRank(code: string): ProgressionRank {
  const rank = progressionConfig.ranks.find((known) => known.code === code)
  if (!rank) throw new TypeError(`Unknown progression rank: ${code}`)
  return rank
}

export function rankForIconLevel(level: number): ProgressionRank {
  if (!Number.isSafeInteger(level) || level < 1 || level > progressionConfig.lastIconLevel) {
    throw new RangeError('Invalid icon level')
  }
  // The last match wins, so the ranks must be listed by ascending minimumLevel. With minimums 1
  // and 5, level 7 matches both and gets the second.
  const rank = progressionConfig.ranks.findLast(({ minimumLevel }) => minimumLevel <= level)
  if (!rank) throw new TypeError('Progression icon has no rank')
  return rank
}
