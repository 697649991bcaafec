import type { MatchedAnime } from '@/shared/contracts/match.contract'

/** The first name that a match has, if any. */
export function matchedTitle({ title, title_en, title_romaji }: MatchedAnime): string | null {
  return title ?? title_en ?? title_romaji
}
