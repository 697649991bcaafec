import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { dateTime, positiveInteger, record } from './schemas'

/** An episode of the schedule. Its key is `id` with `episode_number`. */
export const NewEpisodeResponse = record({
  ...AnimeResponse.properties,
  episode_number: positiveInteger,
  released_at: dateTime,
})
export type NewEpisodeResponse = Static<typeof NewEpisodeResponse>

export const validateNewEpisode = check(NewEpisodeResponse)
export const validateNewEpisodes = check(Type.Array(NewEpisodeResponse))
