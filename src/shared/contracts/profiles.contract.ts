/*
 * Defines what a user's profile looks like to its owner and to other viewers, and what an update
 * of it may contain. Small schemas for badges, colours, usernames and relationships come first,
 * because the larger records are built from them when the module loads. Both profile responses
 * spread the same identity fields and then add their own. The guards at the end check complete
 * profiles and updates, and also a single name or username.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { count, dateTime, nullable, oneOf, record, uuid, visibleText } from './schemas'
import { nameColorStyles, profileRules } from './tables/profiles'

/**
 * Serves as both a value and a type, as do the other pairs here. A new badge goes into this array,
 * and the type follows.
 */
export const UserBadge = oneOf(['admin'])
export type UserBadge = Static<typeof UserBadge>

export type NameColorStyle = keyof typeof nameColorStyles
/**
 * `Object.keys` is typed as `string[]`, so without the cast the schema's static type would be any
 * string. The accepted values are the keys of the style table at load time.
 */
export const NameColorStyle = oneOf(Object.keys(nameColorStyles) as NameColorStyle[])

/** Not following, requested, or following. */
export const SocialFollowStatus = oneOf(['none', 'pending', 'accepted'])
export type SocialFollowStatus = Static<typeof SocialFollowStatus>

/** An external account that can be linked to a profile. */
export const AuthProviderKind = oneOf(['google', 'telegram'])
export type AuthProviderKind = Static<typeof AuthProviderKind>

/**
 * The limits come from the shared rules table, so the schemas below hold no numbers of their own
 * for them.
 */
const { usernameCharacterSet, usernameMinLength, usernameMaxLength, bioMaxLength } = profileRules

/**
 * The character set is placed inside square brackets, so it must be written as the inside of a
 * regular expression class. The anchors make the length limits apply to the whole string; without
 * them a long name would pass if any part of it matched.
 */
export const Username = Type.String({
  pattern: `^[${usernameCharacterSet}]{${usernameMinLength},${usernameMaxLength}}$`,
})

/**
 * Accepts an empty string as well as null, unlike `visibleText`.
 */
const text = nullable(Type.String())

/** The fields that every record of a user has. */
const identity = {
  id: uuid,
  username: nullable(Username),
  name: text,
  avatar: Type.String(),
  avatar_frame: text,
  name_color: nullable(NameColorStyle),
  badges: Type.Array(UserBadge),
}

/**
 * The four fields are checked independently. The schema does not tie `can_view_profile_content` to
 * the follow status or the blocks, so a reader should use that flag instead of working it out
 * again.
 */
export const ViewerRelationshipResponse = record({
  follow_status: SocialFollowStatus,
  is_blocking: Type.Boolean(),
  is_blocked_by_user: Type.Boolean(),
  can_view_profile_content: Type.Boolean(),
})
export type ViewerRelationshipResponse = Static<typeof ViewerRelationshipResponse>

export const LinkedAccountResponse = record({
  provider: AuthProviderKind,
  provider_id: Type.String({ minLength: 1 }),
  provider_email: text,
  provider_name: text,
})
export type LinkedAccountResponse = Static<typeof LinkedAccountResponse>

/** Any user's profile as the viewer sees it, including their own. */
export const PublicProfileResponse = record({
  ...identity,
  bio: text,
  cover: Type.String(),
  is_private: Type.Boolean(),
  follower_count: count,
  following_count: count,
  pending_count: nullable(count),
  created_at: dateTime,
  viewer_relationship: ViewerRelationshipResponse,
})
export type PublicProfileResponse = Static<typeof PublicProfileResponse>

/** The signed-in viewer's own profile. */
export const AccountProfileResponse = record({
  ...identity,
  email: text,
  bio: text,
  cover: Type.String(),
  is_admin: Type.Boolean(),
  coin_balance: Type.Integer({ minimum: 0, maximum: 2147483647 }),
  is_private: Type.Boolean(),
  episode_notifications_enabled: Type.Boolean(),
  created_at: dateTime,
  linked_accounts: Type.Array(LinkedAccountResponse),
})
export type AccountProfileResponse = Static<typeof AccountProfileResponse>

/** A cosmetic item that the viewer owns. */
export const ProfileCosmeticChoice = record({ asset_id: uuid })
export type ProfileCosmeticChoice = Static<typeof ProfileCosmeticChoice>

/** Missing fields stay unchanged, null clears a field. */
export const ProfileUpdateRequest = Type.Object(
  {
    avatar: Type.Optional(ProfileCosmeticChoice),
    bio: Type.Optional(nullable(Type.String({ maxLength: bioMaxLength }))),
    cover: Type.Optional(ProfileCosmeticChoice),
    episode_notifications_enabled: Type.Optional(Type.Boolean()),
    frame: Type.Optional(nullable(ProfileCosmeticChoice)),
    is_private: Type.Optional(Type.Boolean()),
    name: Type.Optional(visibleText),
    name_color: Type.Optional(nullable(ProfileCosmeticChoice)),
    username: Type.Optional(Username),
  },
  { additionalProperties: false, minProperties: 1 },
)
/**
 * Null is valid for `bio`, `frame` and `name_color` alone; the other fields can be left out but
 * not cleared. An update names a colour by its `asset_id`, whereas a profile returns the style's
 * key. The length limit on `bio` applies here and not to the profile responses.
 */
export type ProfileUpdateRequest = Static<typeof ProfileUpdateRequest>

export const isAccountProfile = check(AccountProfileResponse)
export const isPublicProfile = check(PublicProfileResponse)
/**
 * Refuses `{}`, because an update must have at least one property, and refuses an object with an
 * unknown field.
 */
export const isProfileUpdate = check(ProfileUpdateRequest)
/**
 * Uses the same schema as `name` in an update, so a form that checks the name alone agrees with
 * the check of the whole request.
 */
export const isDisplayName = check(visibleText)
export const isUsername = check(Username)
