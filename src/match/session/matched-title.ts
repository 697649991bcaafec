import type { MatchedAnime } from '@/shared/contracts/match.contract'

/** The title in the first available language. */
export function matchedTitle({ title, title_en, title_romaji }: MatchedAnime): string | null {
  return title ?? title_en ?? title_romaji
}
