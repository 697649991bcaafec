/*
 * Gathers the home page's queries and episode dates in one object, with the list limits taken from
 * the shared table.
 */
import {
  useNewEpisodes,
  useNewestShelf,
  useTopShelf,
  useTrendingShelf,
} from '@/catalog/api/catalog-api'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { useEpisodeEnvironment } from '@/shared/schedule/episode-environment'

const { homeTrendingLimit, homeTopLimit, homeNewAnimeLimit } = catalogPageLimits

/** Everything that is the same for all viewers. The server renders it. */
export function useHomePageData() {
  // The requested range and the date keys for the tabs come from the same object, so the days
  // offered and the episodes fetched change together.
  const { episodeRange, timeZone } = useEpisodeEnvironment()
  return {
    trendingQuery: useTrendingShelf(homeTrendingLimit),
    topQuery: useTopShelf(homeTopLimit),
    newAnimeQuery: useNewestShelf(homeNewAnimeLimit),
    newEpisodesQuery: useNewEpisodes(episodeRange.startAt, episodeRange.endAt),
    newEpisodeDateKeys: episodeRange.dateKeys,
    timeZone,
  }
}
