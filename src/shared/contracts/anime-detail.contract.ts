/*
 * Describes the full record of a title as plain schemas, with the static types derived from them.
 * The detail record extends the summary from the anime contract and nests the smaller schemas:
 * next episode, trailer, period and related titles. Themes, seasons and year bounds come from the
 * catalogue vocabulary, so a change there changes what the check accepts.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { dateTime, nullable, oneOf, positiveInteger, record } from './schemas'
import { catalogVocabulary } from './tables/catalog'

export const AnimeTheme = oneOf(catalogVocabulary.themes.map(({ value }) => value))
export type AnimeTheme = Static<typeof AnimeTheme>

/** The seasons in collection URLs. Filters use other codes. */
export const CatalogSeason = oneOf(catalogVocabulary.seasons.map(({ value }) => value))
export type CatalogSeason = Static<typeof CatalogSeason>

export const AnimeRelationType = oneOf([
  'ADAPTATION',
  'PREQUEL',
  'SEQUEL',
  'PARENT',
  'SIDE_STORY',
  'CHARACTER',
  'SUMMARY',
  'ALTERNATIVE',
  'SPIN_OFF',
  'OTHER',
  'SOURCE',
  'COMPILATION',
  'CONTAINS',
  'SAME_UNIVERSE',
])
export type AnimeRelationType = Static<typeof AnimeRelationType>

export const NextEpisodeResponse = record({
  episode_number: positiveInteger,
  released_at: dateTime,
})
export type NextEpisodeResponse = Static<typeof NextEpisodeResponse>

/**
 * Both bounds are inclusive, so a title from the vocabulary's first or last year passes.
 */
export const CatalogYear = Type.Integer({
  minimum: catalogVocabulary.minYear,
  maximum: catalogVocabulary.maxYear,
})

/**
 * The season may be null while the year may not: `{ year: 2024, season: null }` is a valid period.
 */
export const CatalogPeriodResponse = record({ year: CatalogYear, season: nullable(CatalogSeason) })
export type CatalogPeriodResponse = Static<typeof CatalogPeriodResponse>

export const AnimeTrailerResponse = record({
  site: oneOf(['youtube', 'dailymotion']),
  id: Type.String({ minLength: 1 }),
})
export type AnimeTrailerResponse = Static<typeof AnimeTrailerResponse>

/**
 * Spreading `properties` keeps the record flat, with `relation_type` beside the title's own fields
 * instead of around a nested title.
 */
export const AnimeRelationResponse = record({
  ...AnimeResponse.properties,
  relation_type: AnimeRelationType,
})
export type AnimeRelationResponse = Static<typeof AnimeRelationResponse>

/**
 * Relations and recommendations hold summaries, not details, which keeps the schema from
 * recursing. Only `themes` must be unique; a repeated recommendation passes.
 */
export const AnimeDetailResponse = record({
  ...AnimeResponse.properties,
  russian_description: nullable(Type.String()),
  synonyms: Type.Array(Type.String()),
  has_video: Type.Boolean(),
  indexable: Type.Boolean(),
  next_episode: nullable(NextEpisodeResponse),
  studios: Type.Array(Type.String()),
  trailer: nullable(AnimeTrailerResponse),
  relations: Type.Array(AnimeRelationResponse),
  recommendations: Type.Array(AnimeResponse),
  themes: Type.Array(AnimeTheme, { uniqueItems: true }),
  period: nullable(CatalogPeriodResponse),
  has_similar_page: Type.Boolean(),
})
export type AnimeDetailResponse = Static<typeof AnimeDetailResponse>

export const validateAnimeDetail = check(AnimeDetailResponse)
