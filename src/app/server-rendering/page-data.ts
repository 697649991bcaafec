import type { QueryKey } from '@tanstack/react-query'
import { animeKeys, streamerKeys } from '@/shared/api/queries/query-keys'
import type { PageData, PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { loadNeeded } from '@/shared/ui/on-demand/load-script'
import type { PageKind } from './page-kind'

/** One record of the query cache that the page will look for. */
export type CacheEntry = readonly [key: QueryKey, value: unknown]

type Reader<Kind extends PageData['kind']> = (
  data: Extract<PageData, { kind: Kind }>,
  page: Extract<PageKind, { kind: Kind }>,
  environment: PageEnvironment,
) => Promise<CacheEntry[]>

// Each page brings the same checks for its own requests: they load beside it, not for everybody.
const listReplies = () => loadNeeded(() => import('@/catalog/api/anime-list-responses'))
const titleReplies = () => loadNeeded(() => import('@/catalog/api/anime-detail-responses'))
const collectionReplies = () => loadNeeded(() => import('@/catalog/api/collection-responses'))
const streamerReplies = () => loadNeeded(() => import('@/streamers/streamer-responses'))
const limits = catalogPageLimits

/** For each kind of page: checks what the server sent, and says where the page looks for it. */
const readers: { [Kind in PageData['kind']]: Reader<Kind> } = {
  async home(data, _page, { episodeRange }) {
    const { requireAnimeList, requireNewEpisodes } = await listReplies()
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
  async anime(data, { animeId }) {
    const { requireAnimeDetail } = await titleReplies()
    const anime = requireAnimeDetail(data.anime)
    if (anime.id !== animeId) throw new TypeError('Public page anime identity mismatch')
    return [[animeKeys.detail(animeId), anime]]
  },
  async discovery(data, { page, queryKey }) {
    if (data.page !== page) throw new TypeError('Public page pagination mismatch')
    const { requireAnimeList } = await listReplies()
    return [[queryKey, { pages: [requireAnimeList(data.items)], pageParams: [page] }]]
  },
  async episodes(data, _page, { episodeRange }) {
    const { requireNewEpisodes } = await listReplies()
    const { startAt, endAt } = episodeRange
    const key = animeKeys.newEpisodes(startAt, endAt, limits.episodePageLimit)
    return [[key, requireNewEpisodes(data.items)]]
  },
  static: async () => [],
  async themes(data) {
    const { requireAnimeThemeCounts } = await collectionReplies()
    return [[animeKeys.themes, requireAnimeThemeCounts(data.themes)]]
  },
  async years(data) {
    const { requireCatalogYears } = await collectionReplies()
    return [[animeKeys.years, requireCatalogYears(data.years)]]
  },
  async similar(data, { animeId }) {
    const { requireSimilarAnime } = await collectionReplies()
    return [[animeKeys.similar(animeId), requireSimilarAnime(data.similar, animeId)]]
  },
  async streamers(data) {
    const { requireStreamers } = await streamerReplies()
    return [[streamerKeys.directory, requireStreamers(data.directory)]]
  },
  async streamer(data, { streamerId, animeId }) {
    const { requireStreamerDetail } = await streamerReplies()
    const streamer = requireStreamerDetail(data.streamer, streamerId)
    if (animeId !== undefined && !streamer.archives.some(({ anime }) => anime.id === animeId)) {
      throw new TypeError('Public page archive identity mismatch')
    }
    return [[streamerKeys.detail(streamerId), streamer]]
  },
}

/** The data has the page's kind. */
export function readPageData(
  data: PageData,
  page: PageKind,
  environment: PageEnvironment,
): Promise<CacheEntry[]> {
  const read = readers[data.kind] as (...given: unknown[]) => Promise<CacheEntry[]>
  return read(data, page, environment)
}
