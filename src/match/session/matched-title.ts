import type { MatchedAnime } from '@/shared/contracts/match.contract'

/** A match's name in the first language that has one. */
export function matchedTitle({ title, title_en, title_romaji }: MatchedAnime): string | null {
  return title ?? title_en ?? title_romaji
}
