/*
 * Describes the data exchanged about custom lists as TypeBox schemas and derives a static type and
 * runtime validators from them. A list's own fields form the base, and the detail view adds the
 * owner and the entries to them. Requests and responses share the same rules for names and title
 * ids. The validators at the end accept unknown values, so they belong where data enters the
 * program.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { dateTime, nullable, positiveInteger, record, uuid } from './schemas'
import { customListLimits } from './tables/library'

/**
 * Shared by the list response and by the create and rename requests. Lowering the limit therefore
 * also makes existing lists with longer names fail as responses.
 */
const ListName = Type.String({ minLength: 1, maxLength: customListLimits.listNameMaxLength })

export const CustomListResponse = record({
  id: uuid,
  user_id: uuid,
  name: ListName,
  created_at: dateTime,
  updated_at: dateTime,
})
export type CustomListResponse = Static<typeof CustomListResponse>

export const CustomListOwnerResponse = record({
  id: uuid,
  username: nullable(Type.String()),
  name: nullable(Type.String()),
  avatar: nullable(Type.String()),
})
export type CustomListOwnerResponse = Static<typeof CustomListOwnerResponse>

/**
 * `anime` can be null, so code that shows an entry must be able to work with `anilist_id` alone.
 */
export const CustomListEntryResponse = record({
  id: uuid,
  anilist_id: positiveInteger,
  anime: nullable(AnimeResponse),
  added_at: dateTime,
})
export type CustomListEntryResponse = Static<typeof CustomListEntryResponse>

/**
 * Spreading the properties builds one record with all the fields. An intersection of two records
 * wouldn't work, because each rejects properties that it doesn't know.
 */
export const CustomListDetailResponse = record({
  ...CustomListResponse.properties,
  user: CustomListOwnerResponse,
  entries: Type.Array(CustomListEntryResponse),
})
export type CustomListDetailResponse = Static<typeof CustomListDetailResponse>

/** The ids of the viewer's lists that hold one title. */
export const CustomListMembershipResponse = Type.Array(uuid)
export type CustomListMembershipResponse = Static<typeof CustomListMembershipResponse>

/**
 * The first title can be left out, null or a positive id; 0 fails.
 */
export const CustomListCreateRequest = record({
  name: ListName,
  initial_anilist_id: Type.Optional(nullable(positiveInteger)),
})
export type CustomListCreateRequest = Static<typeof CustomListCreateRequest>

export const CustomListRenameRequest = record({ name: ListName })
export type CustomListRenameRequest = Static<typeof CustomListRenameRequest>

export const CustomListEntryRequest = record({ anilist_id: positiveInteger })
export type CustomListEntryRequest = Static<typeof CustomListEntryRequest>

export const validateCustomList = check(CustomListResponse)
/**
 * An empty array passes, but one invalid list makes the whole array fail.
 */
export const validateCustomLists = check(Type.Array(CustomListResponse))
export const validateCustomListDetail = check(CustomListDetailResponse)
export const validateCustomListEntry = check(CustomListEntryResponse)
export const validateCustomListMembership = check(CustomListMembershipResponse)
export const validateCustomListCreateRequest = check(CustomListCreateRequest)
export const validateCustomListRenameRequest = check(CustomListRenameRequest)
export const validateCustomListEntryRequest = check(CustomListEntryRequest)
