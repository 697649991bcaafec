/*
 * Builds the whole catalog from the title seeds for one given moment. Each seed gets its release
 * state first, then a summary that depends on it, while the page data and similar titles are
 * functions that run on demand. Those functions look up other titles in the map that `seedCatalog`
 * fills, so they need the finished map. Ratings, studios and the popularity of titles that aren't
 * featured come from a hash of an id, which gives the same values on each run.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse, AnimeTheme } from '@/shared/contracts/anime-detail.contract'
import type { SimilarAnimeItemResponse } from '@/shared/contracts/collections.contract'
import { catalogVocabulary } from '@/shared/contracts/tables/catalog'
import { allTitles, titleSeed } from '../titles/all'
import { featured } from '../titles/featured'
import type { TitleSeed } from '../titles/title'
import { franchiseOf, intersection, relationsOf, similarity } from './related-titles'
import { type Release, releaseOf } from './release-schedule'

/** A title with the data for its pages, for filters and for the schedule. */
export interface SeededTitle extends Pick<Release, 'season' | 'startsAt' | 'schedule'> {
  summary: AnimeResponse
  themes: AnimeTheme[]
  /** Number of users who have it in their library. */
  popularity: number
  /** The data of the title's page. */
  detail: () => AnimeDetailResponse
  /** Similar titles, closest first. Announced titles have none yet. */
  similar: () => SimilarAnimeItemResponse[]
}

/**
 * The order counts: a studio is picked by its position, so adding, removing or moving a name can
 * give existing franchises another studio.
 */
const studios = [
  'Северный фонарь',
  'Три окна',
  'Белая стружка',
  'Ателье «Ласточка»',
  'Дом на сваях',
  'Рыжий кадр',
  'Тихий павильон',
  'Сорок карандашей',
  'Лунная верфь',
  'Пятый ключ',
  'Ночная смена',
  'Бумажный кит',
  'Студия «Мотылёк»',
  'Полдень',
]

/** The whole catalog at a given time. */
export function seedCatalog(now: number): SeededTitle[] {
  const catalog = new Map<number, SeededTitle>()
  // The position in `allTitles` serves as the release slot, which sets the weekday and hour of a
  // weekly title. Inserting a seed shifts the times of the titles after it.
  for (const [index, seed] of allTitles.entries()) {
    const release = releaseOf(seed.run, index, now)
    const { season, startsAt, schedule } = release
    const summary = summaryOf(seed, release)
    catalog.set(seed.id, {
      summary,
      season,
      startsAt,
      schedule,
      themes: seed.themes,
      popularity: popularityOf(seed),
      // Deferred because the map is still being filled. Called inside the loop, it would miss the
      // relations and recommendations that come later in `allTitles`.
      detail: () => detailOf(seed, summary, release, catalog, now),
      similar: () =>
        findSimilar(seed, catalog, 18).map((other) => ({
          ...other.summary,
          shared_genres: intersection(summary.genres, other.summary.genres),
          shared_themes: intersection(seed.themes, other.themes),
        })),
    })
  }
  return [...catalog.values()]
}

function summaryOf(seed: TitleSeed, release: Release): AnimeResponse {
  const { id, run, story, unpictured, banner } = seed
  return {
    id,
    title: seed.title,
    title_en: seed.english,
    title_romaji: seed.romaji ?? null,
    title_native: seed.native ?? null,
    genres: seed.genres,
    tags: seed.themes,
    rating: ratingOf(seed, release),
    year: release.year,
    episodes: run.episodes,
    episodes_released: release.episodes_released,
    synopsis: story,
    image: unpictured ? null : posterUrl(id, release),
    format: run.format,
    banner_image: banner ? `/t/p/w1280/banner${banner}.webp` : null,
    image_dimensions: unpictured ? null : { width: 600, height: 900 },
    banner_dimensions: banner ? { width: 2560, height: 800 } : null,
    image_position: null,
    banner_position: banner ? '70% 50%' : null,
    status: release.status,
    shikimori_id: id,
    mal_id: id,
  }
}

const firstTrailerYear = 2025

/** The oldest titles have no TMDB poster. */
function posterUrl(id: number, { year, season }: Release): string {
  // A known year without a season marks a title seeded before 1990. Announced titles have neither
  // and take the other path.
  return year !== null && season === null
    ? `/file/anilistcdn/media/anime/cover/large/poster${id}.webp`
    : `/t/p/w342/poster${id}.webp`
}

function detailOf(
  seed: TitleSeed,
  summary: AnimeResponse,
  { year, season, schedule }: Release,
  catalog: Map<number, SeededTitle>,
  now: number,
): AnimeDetailResponse {
  const isUpcoming = summary.status === 'NOT_YET_RELEASED'
  // Hashing the franchise's id rather than the title's own gives all its titles one studio.
  // `chance` stays below 1, so the index stays within the list.
  const studio = studios[Math.floor(chance(franchiseOf(seed)) * studios.length)]
  const periodSeason = catalogVocabulary.seasons.find((known) => known.season === season)
  return {
    ...summary,
    russian_description: summary.synopsis,
    synonyms: seed.synonyms ?? [],
    has_video: (summary.episodes_released ?? 0) > 0,
    indexable: summary.synopsis !== null,
    next_episode: schedule.find(({ released_at }) => Date.parse(released_at) > now) ?? null,
    studios: studio ? [studio] : [],
    // Old titles have lost their trailers, as on a real site.
    trailer: (year ?? 0) >= firstTrailerYear ? { site: 'youtube', id: `trailer-${seed.id}` } : null,
    relations: relationsOf(seed).flatMap(({ id, as }) => {
      // A relation whose title isn't in the catalog is dropped.
      const title = catalog.get(id)
      return title ? [{ ...title.summary, relation_type: as }] : []
    }),
    recommendations: isUpcoming ? [] : findSimilar(seed, catalog, 10).map((other) => other.summary),
    themes: seed.themes,
    period: year === null ? null : { year, season: periodSeason?.value ?? null },
    has_similar_page: !isUpcoming,
  }
}

/** Popularity decides between equally similar titles. */
function findSimilar(
  seed: TitleSeed,
  catalog: Map<number, SeededTitle>,
  count: number,
): SeededTitle[] {
  // The title itself needs no filter of its own: it shares its franchise with itself, so its
  // similarity is 0 and it drops out with its sequels. Among titles with 5 shared points, a
  // popularity of 30,000 gives a rank of 5.6 and one of 400 gives 5.008.
  return [...catalog.values()]
    .filter(({ summary }) => summary.status !== 'NOT_YET_RELEASED')
    .map((title) => ({ title, shared: similarity(seed, titleSeed(title.summary.id)) }))
    .filter(({ shared }) => shared > 0)
    .map(({ title, shared }) => ({ title, rank: shared + title.popularity / 50_000 }))
    .sort((one, other) => other.rank - one.rank)
    .slice(0, count)
    .map(({ title }) => title)
}

function popularityOf(seed: TitleSeed): number {
  // Compares by identity, so `featured` must hold the same objects as `allTitles`. The first
  // places get 60,000, 57,600 and 55,296. For the rest, squaring the hash favours low numbers
  // between 400 and 9,400: a hash of 0.5 gives 2,650.
  const rank = featured.indexOf(seed)
  return rank >= 0
    ? Math.round(60_000 * 0.96 ** rank)
    : Math.round(400 + 9_000 * chance(seed.id) ** 2)
}

/** Seasons of a franchise have similar ratings. Unreleased titles have none. */
function ratingOf(seed: TitleSeed, { episodes_released }: Release): number | null {
  if (seed.rating !== undefined) return seed.rating
  if (episodes_released === 0) return null
  const origin = franchiseOf(seed)
  // Without a rating of its own, the franchise's first title gets a base from 5.7 up to 8.5.
  const baseRating = titleSeed(origin).rating ?? 5.7 + 2.8 * chance(origin) ** 0.7
  // Later titles move by -0.56 to +0.24, so more of them fall below the first than rise above it.
  // With a base of 8 and a hash of 0.2 the result is 7.6.
  const difference = seed.related ? 0.8 * (chance(seed.id) - 0.7) : 0
  return Math.round(10 * (baseRating + difference)) / 10
}

/** A hash of the id, evenly distributed between 0 and 1. */
function chance(id: number): number {
  // `Math.imul` keeps the low 32 bits of the product and `>>> 0` reads them as unsigned, so the
  // quotient is at least 0 and below 1. Id 1 gives about 0.618, id 2 about 0.236.
  return (Math.imul(id, 2_654_435_761) >>> 0) / 2 ** 32
}
