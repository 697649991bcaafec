/*
 * Describes a user's progression on the profile page and the history of experience awards behind
 * it. Each schema also yields its static type under the same name, so the runtime check and the
 * compile-time type cannot drift apart. The history schema nests the item union in a page, and the
 * two guards at the end check whole responses.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { ProgressionResponse } from './progression.contract'
import {
  count,
  date,
  dateTime,
  largePositiveInteger,
  nullable,
  positiveInteger,
  record,
  uuid,
} from './schemas'

/** A user's progress on their profile page. */
export const ProfileProgressionResponse = record({
  progression: ProgressionResponse,
  streak: count,
  max_streak: count,
})
export type ProfileProgressionResponse = Static<typeof ProfileProgressionResponse>

/**
 * Spread into both kinds of history item, so a field added here becomes required in both. An award
 * of 0 is invalid, because `amount` starts at 1.
 */
const award = { id: uuid, amount: largePositiveInteger, created_at: dateTime }

/**
 * `kind` decides which other fields must be present. Records refuse additional properties, so a
 * `daily_login` item that also carries an `anime_id` matches neither branch.
 */
export const ExperienceHistoryItemResponse = Type.Union([
  record({
    ...award,
    kind: Type.Literal('episode'),
    anime_id: positiveInteger,
    anime_title: nullable(Type.String()),
    episode_number: positiveInteger,
  }),
  record({
    ...award,
    kind: Type.Literal('daily_login'),
    calendar_day: date,
    streak: positiveInteger,
  }),
])
export type ExperienceHistoryItemResponse = Static<typeof ExperienceHistoryItemResponse>

/**
 * Has the shape that `cursorPage` builds. An empty `items` array is valid, and `next_cursor` must
 * be present even when it is null.
 */
export const ExperienceHistoryPageResponse = record({
  items: Type.Array(ExperienceHistoryItemResponse),
  next_cursor: nullable(uuid),
})
export type ExperienceHistoryPageResponse = Static<typeof ExperienceHistoryPageResponse>

export const isProfileProgression = check(ProfileProgressionResponse)
export const isExperienceHistoryPage = check(ExperienceHistoryPageResponse)
