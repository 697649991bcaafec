/*
 * Turns the raw fields of a scene match into Russian texts for display, and adjusts the size
 * parameter of media addresses.
 */
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'

export function matchDisplayTitle({ anilist }: FrameSearchMatchResponse): string {
  const { english, romaji, native } = anilist.title
  return english ?? romaji ?? native ?? 'Название не указано'
}

type Episodes = Pick<FrameSearchMatchResponse, 'episode_start' | 'episode_end'>

/**
 * One missing bound is enough to make the episode unknown.
 */
export function matchEpisodeLabel({ episode_start: start, episode_end: end }: Episodes): string {
  if (start === null || end === null) return 'Серия не определена'
  return start === end ? `Серия ${start}` : `Серии ${start}–${end}`
}

const percent = new Intl.NumberFormat('ru-RU', { style: 'percent', maximumFractionDigits: 1 })

/**
 * Takes a fraction, not a percentage: 0.875 gives 87,5 %.
 */
export function formatSimilarity(similarity: number): string {
  return percent.format(similarity)
}

/**
 * Replaces an existing size and keeps the other parameters. A relative address throws.
 */
export function withLargeSize(address: string): string {
  const url = new URL(address)
  url.searchParams.set('size', 'l')
  return url.href
}
