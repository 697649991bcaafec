/*
 * Defines the summary of a title that the detail, relation and collection records extend, and
 * compiles checks for one summary, a list of them and a pair of image dimensions. Since other
 * contracts spread its properties, a field added here becomes part of their records too.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, nullable, oneOf, positiveInteger, record } from './schemas'

export const AnimeFormat = oneOf(['TV', 'TV_SHORT', 'MOVIE', 'SPECIAL', 'OVA', 'ONA', 'MUSIC'])
export type AnimeFormat = Static<typeof AnimeFormat>

export const AnimeReleaseStatus = oneOf([
  'FINISHED',
  'RELEASING',
  'NOT_YET_RELEASED',
  'CANCELLED',
  'HIATUS',
])
export type AnimeReleaseStatus = Static<typeof AnimeReleaseStatus>

/**
 * Both sides must be present and positive, so an aspect ratio can be computed without dividing by
 * zero.
 */
export const ImageDimensionsResponse = record({ width: positiveInteger, height: positiveInteger })
export type ImageDimensionsResponse = Static<typeof ImageDimensionsResponse>

/**
 * Null and the empty string both pass, so readers of these fields have to handle either.
 */
const text = nullable(Type.String())

/** A title's summary in lists and in other records. */
export const AnimeResponse = record({
  id: positiveInteger,
  title: text,
  title_en: text,
  title_romaji: text,
  title_native: text,
  genres: Type.Array(Type.String()),
  tags: Type.Array(Type.String()),
  rating: nullable(Type.Number({ minimum: 0, maximum: 10 })),
  year: nullable(Type.Integer()),
  episodes: nullable(count),
  episodes_released: nullable(count),
  synopsis: text,
  image: text,
  format: nullable(AnimeFormat),
  banner_image: text,
  image_dimensions: nullable(ImageDimensionsResponse),
  banner_dimensions: nullable(ImageDimensionsResponse),
  image_position: text,
  banner_position: text,
  status: nullable(AnimeReleaseStatus),
  shikimori_id: nullable(positiveInteger),
  mal_id: nullable(positiveInteger),
})
export type AnimeResponse = Static<typeof AnimeResponse>

export const validateImageDimensions = check(ImageDimensionsResponse)
export const validateAnimeSummary = check(AnimeResponse)
/**
 * An empty list passes, but one invalid summary makes the whole list fail.
 */
export const validateAnimeSummaryList = check(Type.Array(AnimeResponse))
