/*
 * Describes a user search's query and results, with checks for the request, one result and a whole
 * list.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { NameColorStyle, UserBadge, Username } from './profiles.contract'
import { nullable, record, uuid } from './schemas'
import { searchLimits } from './tables/search'
import { whitespaceSet } from './tables/text'

/**
 * The unanchored pattern asks for one character outside the white space set: " a " passes, while a
 * query of spaces alone fails even though it satisfies minLength.
 */
export const UserSearchRequest = record({
  q: Type.String({
    minLength: 1,
    maxLength: searchLimits.maxLength,
    pattern: `[^${whitespaceSet}]`,
  }),
  limit: Type.Optional(Type.Integer({ minimum: 1, maximum: 20 })),
})
export type UserSearchRequest = Static<typeof UserSearchRequest>

export const UserSearchResultResponse = record({
  id: uuid,
  username: Username,
  name: nullable(Type.String()),
  avatar: Type.String(),
  avatar_frame: nullable(Type.String()),
  name_color: nullable(NameColorStyle),
  badges: Type.Array(UserBadge),
})
export type UserSearchResultResponse = Static<typeof UserSearchResultResponse>

export const validateUserSearchRequest = check(UserSearchRequest)
export const validateUserSearchResult = check(UserSearchResultResponse)
/**
 * One invalid entry makes the whole list fail; an empty list passes.
 */
export const validateUserSearchResults = check(Type.Array(UserSearchResultResponse))
