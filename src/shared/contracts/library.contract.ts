/*
 * Describes a user's anime list: the changes that can be requested, the entries that result and
 * the comparison of two lists. The status and reaction values are defined once and reused in all
 * of these shapes. The validators at the end check single entries, whole lists, changes and
 * comparisons.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { count, dateTime, nullable, oneOf, positiveInteger, record, uuid } from './schemas'

/**
 * Adding a value widens requests and responses at once, including both statuses of a shared title.
 */
export const AnimeListStatus = oneOf(['watched', 'watching', 'planned', 'skipped'])
export type AnimeListStatus = Static<typeof AnimeListStatus>

export const AnimeReaction = oneOf(['like', 'dislike'])
export type AnimeReaction = Static<typeof AnimeReaction>

/** Requires a status, a reaction, or both. */
export const AnimeListChangeRequest = Type.Union([
  record({
    anilist_id: positiveInteger,
    status: AnimeListStatus,
    reaction: Type.Optional(nullable(AnimeReaction)),
  }),
  record({ anilist_id: positiveInteger, reaction: nullable(AnimeReaction) }),
])
export type AnimeListChangeRequest = Static<typeof AnimeListChangeRequest>

/**
 * An entry must have a status, while its reaction may be null. A change may contain only a
 * reaction, so the two shapes differ on purpose.
 */
export const AnimeListEntryResponse = record({
  id: uuid,
  anilist_id: positiveInteger,
  status: AnimeListStatus,
  reaction: nullable(AnimeReaction),
  anime: nullable(AnimeResponse),
  created_at: dateTime,
  updated_at: dateTime,
})
export type AnimeListEntryResponse = Static<typeof AnimeListEntryResponse>

export const SharedAnimeResponse = record({
  anilist_id: positiveInteger,
  title: nullable(Type.String()),
  image: nullable(Type.String()),
  my_status: AnimeListStatus,
  other_status: AnimeListStatus,
})
export type SharedAnimeResponse = Static<typeof SharedAnimeResponse>

/**
 * `compatibility` is a whole number from 0 to 100, or null. Null isn't the same as 0, so test for
 * null explicitly instead of for a falsy value.
 */
export const AnimeListCompatibilityResponse = record({
  compatibility: nullable(Type.Integer({ minimum: 0, maximum: 100 })),
  shared_count: count,
  shared_anime: Type.Array(SharedAnimeResponse),
})
export type AnimeListCompatibilityResponse = Static<typeof AnimeListCompatibilityResponse>

export const validateAnimeListChange = check(AnimeListChangeRequest)
export const validateAnimeListEntry = check(AnimeListEntryResponse)
export const validateAnimeListEntries = check(Type.Array(AnimeListEntryResponse))
export const validateAnimeListCompatibility = check(AnimeListCompatibilityResponse)
