import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record } from './schemas'

export const EpisodeMetadataEntry = record({
  episode_number: count,
  title: nullable(Type.String()),
  is_filler: Type.Boolean(),
  is_recap: Type.Boolean(),
})
export type EpisodeMetadataEntry = Static<typeof EpisodeMetadataEntry>

export const EpisodeMetadataAvailable = record({
  availability: Type.Literal('available'),
  anime_id: positiveInteger,
  mal_id: positiveInteger,
  synced_at: dateTime,
  episodes: Type.Array(EpisodeMetadataEntry),
})

export const EpisodeMetadataUnavailable = record({
  availability: Type.Literal('unavailable'),
  anime_id: positiveInteger,
  mal_id: positiveInteger,
  reason: oneOf(['pending', 'not_found']),
})

/** The title isn't known to the list that tells fillers from the story. */
export const EpisodeMetadataUnlinked = record({
  availability: Type.Literal('unavailable'),
  anime_id: positiveInteger,
  mal_id: Type.Null(),
  reason: Type.Literal('no_reference'),
})

/** Which episodes of a title only fill the time, or tell again what has been told. */
export const EpisodeMetadataResponse = Type.Union([
  EpisodeMetadataAvailable,
  EpisodeMetadataUnavailable,
  EpisodeMetadataUnlinked,
])
export type EpisodeMetadataResponse = Static<typeof EpisodeMetadataResponse>

export const validateEpisodeMetadata = check(EpisodeMetadataResponse)
