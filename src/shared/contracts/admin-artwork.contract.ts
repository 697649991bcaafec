/*
 * Defines the schemas, types and checks for choosing a title's poster and banner. A binding ties
 * the title to a film or a season, a catalog lists the available images, and a selection holds the
 * chosen URLs with their locks and focus points. An entry joins these with the title's status, and
 * entries are read in pages that continue after an id. The largest id, the search length and the
 * statuses come from the table configuration.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record } from './schemas'
import { playerCatalogConfig } from './tables/artwork'

const { maxAnimeId, searchMaxLength, statuses } = playerCatalogConfig
const text = nullable(Type.String())
/** The title's ZadList id. */
const animeId = Type.Integer({ minimum: 1, maximum: maxAnimeId })
/** A fraction of the image's width or height. */
const focus = Type.Number({ minimum: 0, maximum: 1 })

/**
 * The season must be null here and a number for a series, so a film with season 1 matches neither
 * variant of the union.
 */
export const MovieArtworkBindingRequest = record({
  media_type: Type.Literal('movie'),
  tmdb_id: positiveInteger,
  season_number: Type.Null(),
})
export type MovieArtworkBindingRequest = Static<typeof MovieArtworkBindingRequest>

export const TvArtworkBindingRequest = record({
  media_type: Type.Literal('tv'),
  tmdb_id: positiveInteger,
  season_number: count,
})
export type TvArtworkBindingRequest = Static<typeof TvArtworkBindingRequest>

/** The TMDB film, or season of a series, that a title corresponds to. */
export const ArtworkBindingRequest = Type.Union([
  MovieArtworkBindingRequest,
  TvArtworkBindingRequest,
])
export type ArtworkBindingRequest = Static<typeof ArtworkBindingRequest>

/**
 * Repeats the `media_type` literals of the two bindings. A further kind has to be added here and
 * as a variant of the union.
 */
export const ArtworkMediaType = oneOf(['movie', 'tv'])
export type ArtworkMediaType = Static<typeof ArtworkMediaType>

export const ArtworkImageResponse = record({
  path: Type.String(),
  url: Type.String(),
  preview_url: Type.String(),
  width: Type.Integer(),
  height: Type.Integer(),
  /** The language of the text in the image, or null. */
  language: text,
  rating: Type.Number(),
  votes: Type.Integer(),
})
export type ArtworkImageResponse = Static<typeof ArtworkImageResponse>

/** The images on TMDB, and the defaults until an administrator selects others. */
export const ArtworkCatalogResponse = record({
  posters: Type.Array(ArtworkImageResponse),
  banners: Type.Array(ArtworkImageResponse),
  default_poster: text,
  default_banner: text,
})
export type ArtworkCatalogResponse = Static<typeof ArtworkCatalogResponse>

/** Without a URL the image from ZadList is used. Synchronization doesn't replace locked images. */
export const ArtworkSelectionRequest = record({
  binding: ArtworkBindingRequest,
  revision: count,
  poster_url: text,
  banner_url: text,
  poster_locked: Type.Boolean(),
  banner_locked: Type.Boolean(),
  poster_x: focus,
  poster_y: focus,
  banner_x: focus,
  banner_y: focus,
})
/**
 * Poster and banner are set independently: `poster_url` may be null and unlocked beside a locked
 * banner. A focus of 0.5 in both directions is the centre of the image, and 1.2 is refused.
 */
export type ArtworkSelectionRequest = Static<typeof ArtworkSelectionRequest>

export const ArtworkStatus = oneOf(statuses)
export type ArtworkStatus = Static<typeof ArtworkStatus>

/**
 * The configured statuses with 'pending' besides. Entries and the search filter use this set, not
 * `ArtworkStatus`.
 */
export const ArtworkReviewStatus = oneOf([...statuses, 'pending'])
export type ArtworkReviewStatus = Static<typeof ArtworkReviewStatus>

/**
 * `selection` is null or complete, never partial, because it reuses the request's schema. It
 * therefore carries a `revision` of its own beside the entry's.
 */
export const ArtworkEntryResponse = record({
  anime_id: animeId,
  title: text,
  status: ArtworkReviewStatus,
  revision: count,
  manual_mapping: Type.Boolean(),
  selection: nullable(ArtworkSelectionRequest),
  catalog: ArtworkCatalogResponse,
  source_image: text,
  source_banner: text,
  checked_at: nullable(dateTime),
  expires_at: nullable(dateTime),
})
export type ArtworkEntryResponse = Static<typeof ArtworkEntryResponse>

/**
 * The smallest title id is 1, so an `after_id` of 0 lies before every title. `q` has a maximum
 * length but no minimum, so a search without text passes.
 */
export const ArtworkSearchQuery = record({
  /** 0 for the first page. */
  after_id: Type.Integer({ minimum: 0, maximum: maxAnimeId }),
  limit: Type.Integer({ minimum: 1, maximum: 100 }),
  q: Type.String({ maxLength: searchMaxLength }),
  anime_id: nullable(animeId),
  status: nullable(ArtworkReviewStatus),
})
export type ArtworkSearchQuery = Static<typeof ArtworkSearchQuery>

/**
 * `next_cursor` has the range of a title id and thus fits `after_id` in the next query. It can't
 * be 0, which would mean the first page again.
 */
export const ArtworkEntryPageResponse = record({
  items: Type.Array(ArtworkEntryResponse),
  next_cursor: nullable(animeId),
})
export type ArtworkEntryPageResponse = Static<typeof ArtworkEntryPageResponse>

export const isArtworkBindingRequest = check(ArtworkBindingRequest)
export const isArtworkMediaType = check(ArtworkMediaType)
export const isArtworkCatalogResponse = check(ArtworkCatalogResponse)
export const isArtworkSelectionRequest = check(ArtworkSelectionRequest)
export const isArtworkEntryResponse = check(ArtworkEntryResponse)
export const isArtworkSearchQuery = check(ArtworkSearchQuery)
export const isArtworkEntryPage = check(ArtworkEntryPageResponse)
