import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type {
  AccountProfileResponse,
  ProfileUpdateRequest,
} from '@/shared/contracts/profiles.contract'
import { profileRules } from '@/shared/contracts/tables/profiles'
import {
  type IdentityFields,
  normalizeIdentityFields,
  validateIdentityFields,
} from '@/shared/identity/username-validation'

export interface ProfileForm extends IdentityFields {
  bio: string
  is_private: boolean
  episode_notifications_enabled: boolean
}

/** What has been chosen to wear since the editor opened; null takes something off. */
export type CosmeticSelection = Pick<ProfileUpdateRequest, CosmeticKind>

export function profileFormFromUser(user: AccountProfileResponse): ProfileForm {
  const { name, username, bio, is_private, episode_notifications_enabled } = user
  return {
    name: name ?? '',
    username: username ?? '',
    bio: bio ?? '',
    is_private,
    episode_notifications_enabled,
  }
}

/** What is wrong with a form, by field; an empty record means nothing is. */
export function validateProfileForm(form: ProfileForm): Partial<IdentityFields & { bio: string }> {
  const { bioMaxLength } = profileRules
  const problems = validateIdentityFields(form)
  if ([...form.bio].length <= bioMaxLength) return problems
  return { ...problems, bio: `Описание: не более ${bioMaxLength} символов` }
}

/** Only what differs goes to the server; null when nothing does. */
export function buildProfilePatch(
  initial: ProfileForm,
  current: ProfileForm,
  outfit: CosmeticSelection,
): ProfileUpdateRequest | null {
  const before = { ...initial, ...normalizeIdentityFields(initial) }
  const after = { ...current, ...normalizeIdentityFields(current) }
  const { name, username, bio, is_private, episode_notifications_enabled } = after
  const patch: ProfileUpdateRequest = {
    ...(name !== before.name && { name }),
    ...(username !== before.username && { username }),
    ...(bio !== before.bio && { bio: bio || null }),
    ...(is_private !== before.is_private && { is_private }),
    ...(episode_notifications_enabled !== before.episode_notifications_enabled && {
      episode_notifications_enabled,
    }),
    ...outfit,
  }
  return Object.keys(patch).length > 0 ? patch : null
}

type Look = Pick<AccountProfileResponse, 'avatar' | 'cover' | 'avatar_frame' | 'name_color'>

/** How the profile would look in what has been chosen. */
export function previewAppearance(
  outfit: CosmeticSelection,
  user: AccountProfileResponse,
  items: readonly CosmeticItemResponse[],
): Look {
  const chosen = (kind: CosmeticKind) => items.find(({ id }) => id === outfit[kind]?.asset_id)
  return {
    avatar: chosen('avatar')?.url ?? user.avatar,
    cover: chosen('cover')?.url ?? user.cover,
    avatar_frame: outfit.frame === undefined ? user.avatar_frame : (chosen('frame')?.url ?? null),
    name_color:
      outfit.name_color === undefined
        ? user.name_color
        : (chosen('name_color')?.appearance ?? null),
  }
}

/** The id of what is worn of a kind, or would be; null for nothing, and for what isn't owned. */
export function selectedCosmetic(
  kind: CosmeticKind,
  outfit: CosmeticSelection,
  user: AccountProfileResponse,
  items: readonly CosmeticItemResponse[],
): string | null {
  const choice = outfit[kind]
  if (choice !== undefined) return choice?.asset_id ?? null
  const worn = user[kind === 'frame' ? 'avatar_frame' : kind]
  const isWorn = (item: CosmeticItemResponse) =>
    worn !== null && worn === (kind === 'name_color' ? item.appearance : item.url)
  return items.find((item) => item.kind === kind && isWorn(item))?.id ?? null
}
