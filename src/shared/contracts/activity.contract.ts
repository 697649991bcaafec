/*
 * Describes an activity event and a cursor page of such events, and builds the checks for both.
 * Each variant of the union starts from a base whose action-dependent fields are null and
 * overrides those that its action fills. The static types derive from the same schemas, so type
 * and check change together.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { AnimeListStatus, AnimeReaction } from './library.contract'
import { AuthorResponse } from './posts.contract'
import { cursorPage, dateTime, nullable, positiveInteger, record, uuid } from './schemas'
import { customListLimits } from './tables/library'

const text = nullable(Type.String())
const ListName = Type.String({ minLength: 1, maxLength: customListLimits.listNameMaxLength })

/** The fields of every event. Which of them aren't null depends on the action. */
const event = {
  id: uuid,
  user_id: uuid,
  ...AuthorResponse.properties,
  created_at: dateTime,
  anilist_id: Type.Null(),
  list_id: Type.Null(),
  list_name: Type.Null(),
  old_list_name: Type.Null(),
  title: Type.Null(),
  image: Type.Null(),
  old_status: Type.Null(),
  new_status: Type.Null(),
  reaction: Type.Null(),
}
/**
 * The order matters: these keys replace the null ones spread from `event`. The id is now required,
 * while title and image may still be null.
 */
const aboutAnime = { ...event, anilist_id: positiveInteger, title: text, image: text }
/**
 * Has to be spread after `event` or `aboutAnime`, since both bring null for these two keys.
 */
const list = { list_id: uuid, list_name: ListName }

/** A user's change to their library or custom lists. */
export const ActivityEventResponse = Type.Union([
  record({ ...aboutAnime, new_status: AnimeListStatus, action: Type.Literal('added') }),
  record({
    ...aboutAnime,
    old_status: AnimeListStatus,
    new_status: AnimeListStatus,
    action: Type.Literal('status_changed'),
  }),
  record({
    ...aboutAnime,
    new_status: AnimeListStatus,
    reaction: AnimeReaction,
    action: Type.Literal('reacted'),
  }),
  record({ ...aboutAnime, action: Type.Literal('removed') }),
  record({ ...event, ...list, action: Type.Literal('custom_list_created') }),
  record({
    ...event,
    ...list,
    old_list_name: ListName,
    action: Type.Literal('custom_list_renamed'),
  }),
  record({ ...aboutAnime, ...list, action: Type.Literal('custom_list_item_added') }),
  record({ ...aboutAnime, ...list, action: Type.Literal('custom_list_item_removed') }),
])
/**
 * Comparing `action` narrows the other fields too: for 'custom_list_renamed', `old_list_name` is a
 * string and `anilist_id` is null.
 */
export type ActivityEventResponse = Static<typeof ActivityEventResponse>

export const ActivityPageResponse = cursorPage(ActivityEventResponse)
export type ActivityPageResponse = Static<typeof ActivityPageResponse>

export const validateActivityEvent = check(ActivityEventResponse)
export const validateActivityPage = check(ActivityPageResponse)
