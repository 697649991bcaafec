import { type Static, Type } from 'typebox'
import { check } from './check'
import { dateTime, nullable, oneOf, positiveInteger, record } from './schemas'
import { playerCatalogConfig } from './tables/artwork'

/** The full-size image. Its host depends on the environment variables. */
export const EpisodePreviewResponse = record({
  episode_number: positiveInteger,
  url: Type.String({
    pattern: '^https?://[^/]+/t/p/original/[A-Za-z0-9]+\\.(?:jpg|png|webp)$',
  }),
})
export type EpisodePreviewResponse = Static<typeof EpisodePreviewResponse>

/** The images that the player shows before an episode starts. */
export const EpisodePreviewsResponse = record({
  anime_id: positiveInteger,
  cover_url: nullable(Type.String()),
  episodes: Type.Array(EpisodePreviewResponse),
  status: oneOf([...playerCatalogConfig.statuses, 'pending']),
  synced_at: nullable(dateTime),
})
export type EpisodePreviewsResponse = Static<typeof EpisodePreviewsResponse>

export const validateEpisodePreviews = check(EpisodePreviewsResponse)
