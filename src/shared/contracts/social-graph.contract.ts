import { type Static, type TSchema, Type } from 'typebox'
import { check } from './check'
import { SocialFollowStatus, UserBadge, Username } from './profiles.contract'
import { count, dateTime, nullable, record, uuid } from './schemas'

/** A user in a list of people. */
export const UserSummaryResponse = record({
  id: uuid,
  username: nullable(Username),
  name: nullable(Type.String()),
  avatar: nullable(Type.String()),
  badges: Type.Array(UserBadge),
})
export type UserSummaryResponse = Static<typeof UserSummaryResponse>

export const SocialUserResponse = record({
  ...UserSummaryResponse.properties,
  /** The viewer's relationship to them. */
  follow_status: SocialFollowStatus,
})
export type SocialUserResponse = Static<typeof SocialUserResponse>

/** A request to follow the viewer. */
export const FollowRequestResponse = record({
  id: uuid,
  follower: UserSummaryResponse,
  created_at: dateTime,
})
export type FollowRequestResponse = Static<typeof FollowRequestResponse>

/** One page; `total` counts the whole list. */
const page = <Item extends TSchema>(item: Item) => record({ items: Type.Array(item), total: count })

export const isSocialUserList = check(page(SocialUserResponse))
export const isFollowRequestList = check(page(FollowRequestResponse))
