import type { StreamerArchive } from '@/shared/contracts/streamers.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

/** The titles whose name, in Russian, English or Latin letters, has the text in it. */
export function filterArchives(
  archives: readonly StreamerArchive[],
  search: string,
): readonly StreamerArchive[] {
  const term = search.trim().toLowerCase()
  if (!term) return archives
  return archives.filter(({ anime }) =>
    [animeDisplayTitle(anime), anime.title_en, anime.title_romaji].some((title) =>
      title?.toLowerCase().includes(term),
    ),
  )
}
