import type { QueryClient } from '@tanstack/react-query'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'

/** Fields that lists don't have. */
const untold = {
  russian_description: null,
  synonyms: [],
  has_video: false,
  indexable: false,
  next_episode: null,
  studios: [],
  trailer: null,
  relations: [],
  recommendations: [],
  themes: [],
  period: null,
  has_similar_page: false,
} satisfies Partial<AnimeDetailResponse>

/** The shapes of cached lists. */
type Listing =
  | AnimeResponse
  | AnimeResponse[]
  | { pages: AnimeResponse[][] }
  | { anime: AnimeResponse; items: AnimeResponse[] }
  | Pick<AnimeDetailResponse, 'relations' | 'recommendations'>

/** Placeholder data from any cached list, so that the header is shown at once after a click on a card. */
export function findCachedAnime(
  client: QueryClient,
  animeId: number | null,
): AnimeDetailResponse | undefined {
  for (const [, listing] of client.getQueriesData<Listing>({ queryKey: ['anime'] })) {
    const anime = titlesOf(listing).find(({ id }) => id === animeId)
    if (anime) return { ...untold, ...anime }
  }
  return undefined
}

function titlesOf(listing: Listing | null | undefined): AnimeResponse[] {
  if (!listing) return []
  if (Array.isArray(listing)) return listing
  if ('pages' in listing) return listing.pages.flat()
  if ('items' in listing) return [listing.anime, ...listing.items]
  if ('relations' in listing) return [...listing.relations, ...listing.recommendations]
  return 'id' in listing ? [listing] : []
}
