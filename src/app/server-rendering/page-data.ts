/*
 * Turns the data of a server-rendered page into entries for the query cache. `readPageData` picks
 * the reader for the data's kind, which loads the validators it needs, checks the response and
 * pairs it with a query key. Where the URL names an anime, a streamer or a page number, the reader
 * also makes sure that the data belongs to it. An error rejects the promise, so no entries are
 * returned for a page that is partly valid.
 */
import type { QueryKey } from '@tanstack/react-query'
import { animeKeys, streamerKeys } from '@/shared/api/queries/query-keys'
import type { PageData, PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'
import type { PageKind } from './page-kind'

/**
 * The value is already validated; `prefillPageCache` stores it under the key as it is.
 */
export type CacheEntry = readonly [key: QueryKey, value: unknown]

/**
 * `Extract` narrows both unions to one kind, so a reader sees just the fields of its own page.
 */
type Reader<Kind extends PageData['kind']> = (
  data: Extract<PageData, { kind: Kind }>,
  page: Extract<PageKind, { kind: Kind }>,
  environment: PageEnvironment,
) => Promise<CacheEntry[]>

// Loaded on demand: each page's own chunk already contains the validation of its responses.
const loadListResponses = () => loadNeeded(() => import('@/catalog/api/anime-list-responses'))
const loadDetailResponses = () => loadNeeded(() => import('@/catalog/api/anime-detail-responses'))
const loadCollectionResponses = () => loadNeeded(() => import('@/catalog/api/collection-responses'))
const loadStreamerResponses = () => loadNeeded(() => import('@/streamers/streamer-responses'))
/**
 * The limits are part of the query keys. A page that asks with a different limit wouldn't find the
 * prefilled entry and would fetch the data again.
 */
const limits = catalogPageLimits

/** For each kind of page: validates its data, and returns it under the query keys that the page uses. */
const readers: { [Kind in PageData['kind']]: Reader<Kind> } = {
  async home(data, _page, { episodeRange }) {
    const { requireAnimeList, requireNewEpisodes } = await loadListResponses()
    const { startAt, endAt } = episodeRange
    return [
      [animeKeys.trending(1, limits.homeTrendingLimit), requireAnimeList(data.trending)],
      [animeKeys.top(1, limits.homeTopLimit), requireAnimeList(data.top)],
      [animeKeys.newest(1, limits.homeNewAnimeLimit), requireAnimeList(data.newest)],
      [
        animeKeys.newEpisodes(startAt, endAt, limits.homeEpisodeLimit),
        requireNewEpisodes(data.episodes),
      ],
    ]
  },
  // The response is validated before its id is compared, so the comparison can rely on its shape.
  async anime(data, { animeId }) {
    const { requireAnimeDetail } = await loadDetailResponses()
    const anime = requireAnimeDetail(data.anime)
    if (anime.id !== animeId) throw new TypeError('Public page anime identity mismatch')
    return [[animeKeys.detail(animeId), anime]]
  },
  async discovery(data, { page, queryKey }) {
    // Checked before the validators are loaded. For `/top` the expected page is 1, so data for
    // page 2 is refused.
    if (data.page !== page) throw new TypeError('Public page pagination mismatch')
    const { requireAnimeList } = await loadListResponses()
    // The shape of an infinite query in TanStack Query: `pages` and `pageParams` run in parallel.
    // Keeping the real page number lets further pages be counted from it.
    return [[queryKey, { pages: [requireAnimeList(data.items)], pageParams: [page] }]]
  },
  async episodes(data, _page, { episodeRange }) {
    const { requireNewEpisodes } = await loadListResponses()
    const { startAt, endAt } = episodeRange
    // The same kind of key as on the home page, but with this page's own limit. The range must be
    // the server's, because its instants are part of the key.
    const key = animeKeys.newEpisodes(startAt, endAt, limits.episodePageLimit)
    return [[key, requireNewEpisodes(data.items)]]
  },
  // Nothing to validate or to cache, and no chunk to load.
  static: async () => [],
  async themes(data) {
    const { requireAnimeThemeCounts } = await loadCollectionResponses()
    return [[animeKeys.themes, requireAnimeThemeCounts(data.themes)]]
  },
  async years(data) {
    const { requireCatalogYears } = await loadCollectionResponses()
    return [[animeKeys.years, requireCatalogYears(data.years)]]
  },
  // The anime's id comes from the URL and goes to the validator as well as into the key.
  async similar(data, { animeId }) {
    const { requireSimilarAnime } = await loadCollectionResponses()
    return [[animeKeys.similar(animeId), requireSimilarAnime(data.similar, animeId)]]
  },
  async streamers(data) {
    const { requireStreamers } = await loadStreamerResponses()
    return [[streamerKeys.directory, requireStreamers(data.directory)]]
  },
  // `animeId` is undefined on the streamer's own page and set on the page of one archive.
  async streamer(data, { streamerId, animeId }) {
    const { requireStreamerDetail } = await loadStreamerResponses()
    const streamer = requireStreamerDetail(data.streamer, streamerId)
    // An archive page needs an archive of that anime. A streamer without archives therefore fails
    // here, though the same data is fine for the streamer's own page.
    if (animeId !== undefined && !streamer.archives.some(({ anime }) => anime.id === animeId)) {
      throw new TypeError('Public page archive identity mismatch')
    }
    // The key has no anime id, so both kinds of streamer page use the same entry.
    return [[streamerKeys.detail(streamerId), streamer]]
  },
}

/** `data` and `page` must be of the same kind. */
export function readPageData(
  data: PageData,
  page: PageKind,
  environment: PageEnvironment,
): Promise<CacheEntry[]> {
  // TypeScript can't tell that the reader chosen by `data.kind` fits this `data` and `page`, so
  // the cast gives up that check. `validatePageBootstrap` compares the two kinds before it calls
  // this function; another caller would have to do the same.
  const read = readers[data.kind] as (...parameters: unknown[]) => Promise<CacheEntry[]>
  return read(data, page, environment)
}
