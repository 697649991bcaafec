/*
 * Describes what callers may send to browse, search and pick titles, to load titles by id, and to
 * ask for new episodes, plus the years offered as filter options. Genres, seasons and the episode
 * limit come from the shared catalogue tables, so the accepted codes follow those tables. The
 * filters are a record of their own and are spread into the browse query, which adds paging.
 */
import { type Static, Type } from 'typebox'
import { AnimeFormat, AnimeReleaseStatus } from './anime.contract'
import { check } from './check'
import { dateTime, nullable, oneOf, positiveInteger, record, visibleText } from './schemas'
import { catalogFilterOptions, catalogVocabulary, episodeScheduleLimits } from './tables/catalog'

/**
 * Filters take their genres from `genreMetadata`, while random picks use `genres`. The lists
 * differ: 'Hentai' is valid as a filter but refused as a random pick.
 */
export const AnimeGenre = oneOf(catalogFilterOptions.genreMetadata.map(({ value }) => value))
export type AnimeGenre = Static<typeof AnimeGenre>

/** The seasons in filters. Collection URLs use other codes. */
export const AnimeSeason = oneOf(catalogVocabulary.seasons.map(({ season }) => season))
export type AnimeSeason = Static<typeof AnimeSeason>

/**
 * The upper bound is 2147483647, the largest signed 32-bit integer.
 */
const SeasonYear = Type.Integer({ minimum: 1, maximum: 2 ** 31 - 1 })

/**
 * Each filter may be absent or null, but an empty array is refused. A form that clears its last
 * choice has to drop the key or send null.
 */
export const CatalogFilters = record({
  format: Type.Optional(nullable(Type.Array(AnimeFormat, { minItems: 1 }))),
  genres: Type.Optional(nullable(Type.Array(AnimeGenre, { minItems: 1 }))),
  season: Type.Optional(nullable(Type.Array(AnimeSeason, { minItems: 1 }))),
  season_year: Type.Optional(nullable(Type.Array(SeasonYear, { minItems: 1 }))),
  status: Type.Optional(nullable(Type.Array(AnimeReleaseStatus, { minItems: 1 }))),
})
export type CatalogFilters = Static<typeof CatalogFilters>

/**
 * The page can go up to 9007199254740991, beyond which JavaScript can't tell neighbouring integers
 * apart.
 */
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

export const RandomAnimeGenre = oneOf(catalogFilterOptions.genres.map(({ value }) => value))
export type RandomAnimeGenre = Static<typeof RandomAnimeGenre>

export const RandomAnimeQuery = record({ genre: Type.Optional(nullable(RandomAnimeGenre)) })
export type RandomAnimeQuery = Static<typeof RandomAnimeQuery>

/**
 * At least one id is required, so callers with an empty list must skip the request. Repeated ids
 * pass.
 */
const AnimeIds = Type.Array(positiveInteger, { minItems: 1 })

export const AnimeIdsRequest = record({ ids: AnimeIds })
export type AnimeIdsRequest = Static<typeof AnimeIdsRequest>

/**
 * The page size may reach 100 here, twice the limit for browsing.
 */
export const RecommendationFeedRequest = record({
  ids: AnimeIds,
  page: Type.Optional(positiveInteger),
  per_page: Type.Optional(Type.Integer({ minimum: 1, maximum: 100 })),
})
export type RecommendationFeedRequest = Static<typeof RecommendationFeedRequest>

export const AnimeSearchQuery = record({ q: visibleText })
export type AnimeSearchQuery = Static<typeof AnimeSearchQuery>

/**
 * The two dates are checked separately, so a start after the end still passes this schema.
 */
export const NewEpisodesRequest = record({
  end_at: Type.Optional(nullable(dateTime)),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: episodeScheduleLimits.maxLimit })),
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
