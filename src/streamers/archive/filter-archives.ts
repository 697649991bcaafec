/*
 * Keeps the archives in which at least one title contains the trimmed, lowercased search term.
 */
import type { StreamerArchive } from '@/shared/contracts/streamers.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

/** Searches the Russian, English and romanized titles. */
export function filterArchives(
  archives: readonly StreamerArchive[],
  search: string,
): readonly StreamerArchive[] {
  const term = search.trim().toLowerCase()
  // A blank search returns the same array, not a copy.
  if (!term) return archives
  return archives.filter(({ anime }) =>
    [animeDisplayTitle(anime), anime.title_en, anime.title_romaji].some((title) =>
      title?.toLowerCase().includes(term),
    ),
  )
}
