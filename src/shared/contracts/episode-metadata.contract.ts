/*
 * Describes what is known about a title's filler and recap episodes, as a union of three records
 * with one validator. Readers should test `availability` first: only the available record has
 * `episodes` and `synced_at`. Among the unavailable ones, `reason` tells whether there is a
 * `mal_id`.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record } from './schemas'

/**
 * `episode_number` is a count, so an episode 0 is valid here.
 */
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

/**
 * `mal_id` is a number for both of these reasons, whereas `no_reference` goes with null.
 */
export const EpisodeMetadataUnavailable = record({
  availability: Type.Literal('unavailable'),
  anime_id: positiveInteger,
  mal_id: positiveInteger,
  reason: oneOf(['pending', 'not_found']),
})

/** The external list of fillers doesn't contain the title. */
export const EpisodeMetadataUnlinked = record({
  availability: Type.Literal('unavailable'),
  anime_id: positiveInteger,
  mal_id: Type.Null(),
  reason: Type.Literal('no_reference'),
})

/** A title's filler and recap episodes. */
export const EpisodeMetadataResponse = Type.Union([
  EpisodeMetadataAvailable,
  EpisodeMetadataUnavailable,
  EpisodeMetadataUnlinked,
])
export type EpisodeMetadataResponse = Static<typeof EpisodeMetadataResponse>

export const validateEpisodeMetadata = check(EpisodeMetadataResponse)
