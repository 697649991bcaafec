import { type Static, Type } from 'typebox'
import { AnimeFormat, AnimeReleaseStatus } from './anime.contract'
import { check } from './check'
import { dateTime, nullable, oneOf, positiveInteger, record } from './schemas'

/** What a random pick may draw from. */
const randomGenres = [
  'Action',
  'Adventure',
  'Comedy',
  'Drama',
  'Ecchi',
  'Fantasy',
  'Horror',
  'Mahou Shoujo',
  'Mecha',
  'Music',
  'Mystery',
  'Psychological',
  'Romance',
  'Sci-Fi',
  'Slice of Life',
  'Sports',
  'Supernatural',
  'Thriller',
] as const

export const AnimeGenre = oneOf([...randomGenres, 'Hentai'])
export type AnimeGenre = Static<typeof AnimeGenre>

/** The airing seasons of filters; collection addresses have codes of their own. */
export const AnimeSeason = oneOf(['WINTER', 'SPRING', 'SUMMER', 'FALL'])
export type AnimeSeason = Static<typeof AnimeSeason>

const SeasonYear = Type.Integer({ minimum: 1, maximum: 2 ** 31 - 1 })

export const CatalogFilters = record({
  format: Type.Optional(nullable(Type.Array(AnimeFormat, { minItems: 1 }))),
  genres: Type.Optional(nullable(Type.Array(AnimeGenre, { minItems: 1 }))),
  season: Type.Optional(nullable(Type.Array(AnimeSeason, { minItems: 1 }))),
  season_year: Type.Optional(nullable(Type.Array(SeasonYear, { minItems: 1 }))),
  status: Type.Optional(nullable(Type.Array(AnimeReleaseStatus, { minItems: 1 }))),
})
export type CatalogFilters = Static<typeof CatalogFilters>

export const CatalogBrowseQuery = record({
  ...CatalogFilters.properties,
  page: Type.Optional(Type.Integer({ minimum: 1, maximum: Number.MAX_SAFE_INTEGER })),
  per_page: Type.Optional(Type.Integer({ minimum: 1, maximum: 50 })),
})
export type CatalogBrowseQuery = Static<typeof CatalogBrowseQuery>

export const CatalogFilterOptionsResponse = record({
  season_years: Type.Array(SeasonYear, { uniqueItems: true }),
})
export type CatalogFilterOptionsResponse = Static<typeof CatalogFilterOptionsResponse>

export const RandomAnimeGenre = oneOf(randomGenres)
export type RandomAnimeGenre = Static<typeof RandomAnimeGenre>

export const RandomAnimeQuery = record({ genre: Type.Optional(nullable(RandomAnimeGenre)) })
export type RandomAnimeQuery = Static<typeof RandomAnimeQuery>

const AnimeIds = Type.Array(positiveInteger, { minItems: 1 })

export const AnimeIdsRequest = record({ ids: AnimeIds })
export type AnimeIdsRequest = Static<typeof AnimeIdsRequest>

export const RecommendationFeedRequest = record({
  ids: AnimeIds,
  page: Type.Optional(positiveInteger),
  per_page: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
})
export type RecommendationFeedRequest = Static<typeof RecommendationFeedRequest>

/** The server's white space, written out: `\s` would add U+FEFF and miss U+001C to U+001F and U+0085. */
const whiteSpace =
  '\\u0009-\\u000d\\u001c-\\u0020\\u0085\\u00a0\\u1680\\u2000-\\u200a\\u2028\\u2029\\u202f\\u205f\\u3000'

export const AnimeSearchQuery = record({ q: Type.String({ pattern: `[^${whiteSpace}]` }) })
export type AnimeSearchQuery = Static<typeof AnimeSearchQuery>

export const NewEpisodesRequest = record({
  end_at: Type.Optional(nullable(dateTime)),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 240 })),
  start_at: Type.Optional(nullable(dateTime)),
})
export type NewEpisodesRequest = Static<typeof NewEpisodesRequest>

export const validateCatalogFilters = check(CatalogFilters)
export const validateCatalogBrowseQuery = check(CatalogBrowseQuery)
export const validateCatalogFilterOptions = check(CatalogFilterOptionsResponse)
export const validateRandomAnimeQuery = check(RandomAnimeQuery)
export const validateAnimeIdsRequest = check(AnimeIdsRequest)
export const validateRecommendationFeedRequest = check(RecommendationFeedRequest)
export const validateAnimeSearchQuery = check(AnimeSearchQuery)
export const validateNewEpisodesRequest = check(NewEpisodesRequest)
