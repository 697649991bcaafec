import { type Static, Type } from 'typebox'
import { check } from './check'
import { PlayerProvider } from './player-catalog.contract'
import { count, dateTime, nullable, oneOf, positiveInteger, record } from './schemas'
import { adminCatalogReviewConfig } from './tables/admin'
import { catalogCoordinatesConfig } from './tables/catalog'

const { maxCatalogId } = catalogCoordinatesConfig
const NonEmptyText = Type.String({ minLength: 1 })

/** The provider whose catalogue has a title's videos: one of the player's own, or the one for blocked titles. */
export const VideoCatalogProvider = oneOf(['cdnvideohub', 'kodik', 'veoveo'])
export type VideoCatalogProvider = Static<typeof VideoCatalogProvider>

export const PlayerCatalogAuditStatus = oneOf(adminCatalogReviewConfig.statuses)
export type PlayerCatalogAuditStatus = Static<typeof PlayerCatalogAuditStatus>

/** A title's id in a provider's catalogue. */
export const PlayerCatalogId = Type.Integer({ minimum: 1, maximum: maxCatalogId })
export type PlayerCatalogId = Static<typeof PlayerCatalogId>

const release_id = nullable(NonEmptyText)

export const PlayerCatalogMappingReview = record({
  code: oneOf(['mapping_exceeds_title', 'mapping_changed']),
})
export const PlayerCatalogReleaseReview = record({
  code: oneOf(['different_catalog_id', 'unmapped_release']),
  release_id,
})
export const PlayerCatalogReleaseMappingReview = record({
  code: oneOf(['release_requires_mapping']),
  release_id,
})
export const PlayerCatalogEpisodesReview = record({
  code: oneOf([
    'missing_mapped_episodes',
    'unmapped_episodes',
    'unsupported_media_format',
    'multiple_episode_sources',
  ]),
  release_id,
  season: NonEmptyText,
  episodes: Type.Array(NonEmptyText, { minItems: 1 }),
})
export const PlayerCatalogProviderErrorReview = record({
  code: oneOf(['provider_error']),
  error_code: NonEmptyText,
})

/** An issue for administrators to review. */
export const PlayerCatalogReview = Type.Union([
  PlayerCatalogMappingReview,
  PlayerCatalogReleaseReview,
  PlayerCatalogReleaseMappingReview,
  PlayerCatalogEpisodesReview,
  PlayerCatalogProviderErrorReview,
])
export type PlayerCatalogReview = Static<typeof PlayerCatalogReview>

/** The result of the last check of a title's video source. */
export const PlayerCatalogAuditResponse = record({
  id: positiveInteger,
  anime_id: positiveInteger,
  title: nullable(Type.String()),
  /** The provider that the source appears as in the player. */
  provider: PlayerProvider,
  catalog_provider: VideoCatalogProvider,
  mapping_revision: count,
  /** Null while the title isn't mapped to the catalogue. */
  catalog_id: nullable(PlayerCatalogId),
  status: PlayerCatalogAuditStatus,
  curated: Type.Boolean(),
  available_videos: count,
  issues: Type.Array(PlayerCatalogReview),
  checked_at: dateTime,
})
export type PlayerCatalogAuditResponse = Static<typeof PlayerCatalogAuditResponse>

export const PlayerCatalogAuditPageResponse = record({
  items: Type.Array(PlayerCatalogAuditResponse),
  next_after_id: nullable(positiveInteger),
})
export type PlayerCatalogAuditPageResponse = Static<typeof PlayerCatalogAuditPageResponse>

export const PlayerCatalogAuditQuery = record({
  /** 0 for the first page. */
  after_id: Type.Integer({ minimum: 0, maximum: maxCatalogId }),
  limit: Type.Integer({ minimum: 1, maximum: 100 }),
  provider: nullable(VideoCatalogProvider),
  status: nullable(PlayerCatalogAuditStatus),
  q: Type.String(),
})
export type PlayerCatalogAuditQuery = Static<typeof PlayerCatalogAuditQuery>

/** The rules that map a catalogue's videos to episodes of titles. */
export const PlayerMappingResponse = record({
  revision: Type.Integer(),
  provider: VideoCatalogProvider,
  catalog_id: PlayerCatalogId,
  mappings_json: Type.String(),
})
export type PlayerMappingResponse = Static<typeof PlayerMappingResponse>

export const PlayerMappingUpdateRequest = record({
  /** The revision that was edited. */
  expected_revision: positiveInteger,
  mappings_json: NonEmptyText,
})
export type PlayerMappingUpdateRequest = Static<typeof PlayerMappingUpdateRequest>

/** A video's season and episode in its provider's catalogue. */
export const PlayerCatalogCoordinateResponse = record({
  /** Null if all releases share the catalogue. */
  release_id,
  season: NonEmptyText,
  episode: NonEmptyText,
  title: nullable(Type.String()),
  /** Whether the site's player can play its format. */
  supported: Type.Boolean(),
})
export type PlayerCatalogCoordinateResponse = Static<typeof PlayerCatalogCoordinateResponse>

export const PlayerCatalogCoordinatesResponse = record({
  items: Type.Array(PlayerCatalogCoordinateResponse),
})
export type PlayerCatalogCoordinatesResponse = Static<typeof PlayerCatalogCoordinatesResponse>

export const isPlayerCatalogId = check(PlayerCatalogId)
export const isPlayerCatalogAuditQuery = check(PlayerCatalogAuditQuery)
export const isPlayerCatalogAuditPage = check(PlayerCatalogAuditPageResponse)
export const validatePlayerMapping = check(PlayerMappingResponse)
export const validatePlayerMappingUpdate = check(PlayerMappingUpdateRequest)
export const validatePlayerCatalogCoordinates = check(PlayerCatalogCoordinatesResponse)
