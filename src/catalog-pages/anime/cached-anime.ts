/*
 * Builds a temporary detail record for a title out of lists already in the query cache. Each
 * cached query under the "anime" key is flattened to plain titles, and the first one with the
 * wanted id is filled up with neutral values for the fields that lists lack.
 */
import type { QueryClient } from '@tanstack/react-query'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'

/** Fields that lists don't have. */
const missingFields = {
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

/**
 * The shapes of data that may sit under the "anime" key; a new shape there also needs a branch in
 * titlesIn.
 */
type CachedList =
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
  // The key matches by prefix, so queries with longer keys are included. A query without data yet
  // gives undefined.
  for (const [, list] of client.getQueriesData<CachedList>({ queryKey: ['anime'] })) {
    const anime = titlesIn(list).find(({ id }) => id === animeId)
    // The title is spread last, so its own fields win over the neutral ones.
    if (anime) return { ...missingFields, ...anime }
  }
  return undefined
}

function titlesIn(list: CachedList | null | undefined): AnimeResponse[] {
  if (!list) return []
  if (Array.isArray(list)) return list
  if ('pages' in list) return list.pages.flat()
  if ('items' in list) return [list.anime, ...list.items]
  // Tested before "id", so a cached detail record yields its related titles and not itself.
  if ('relations' in list) return [...list.relations, ...list.recommendations]
  return 'id' in list ? [list] : []
}
