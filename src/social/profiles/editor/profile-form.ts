/*
 * Turns a stored profile into editable values, checks them and derives a patch from the
 * difference. Cosmetics travel apart from the form in a selection, where an absent kind means
 * untouched, null means taken off and an object names the chosen asset. The preview and the
 * picker's mark are worked out from that selection, the saved user and the loaded items. Nothing
 * here holds state.
 */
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

/** The cosmetics chosen in the editor and not saved yet. Null removes one. */
export type CosmeticSelection = Pick<ProfileUpdateRequest, CosmeticKind>

/**
 * The inputs need strings, so a null name, username or description becomes an empty one.
 * buildProfilePatch turns an emptied description back into null.
 */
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

/** Validation errors by field; empty when the form is valid. */
export function validateProfileForm(form: ProfileForm): Partial<IdentityFields & { bio: string }> {
  const { bioMaxLength } = profileRules
  const problems = validateIdentityFields(form)
  // Spreading the string counts code points, so an emoji made of two UTF-16 units counts once.
  if ([...form.bio].length <= bioMaxLength) return problems
  return { ...problems, bio: `Описание: не более ${bioMaxLength} символов` }
}

/** Only the changed fields; null when there are none. */
export function buildProfilePatch(
  initial: ProfileForm,
  current: ProfileForm,
  selection: CosmeticSelection,
): ProfileUpdateRequest | null {
  // Both sides are normalized, so ' Мика ' against a saved 'Мика' is no change.
  const before = { ...initial, ...normalizeIdentityFields(initial) }
  const after = { ...current, ...normalizeIdentityFields(current) }
  const { name, username, bio, is_private, episode_notifications_enabled } = after
  // Spreading false adds no key, which leaves an unchanged field out. The selection isn't compared
  // with the saved profile: a key in it is enough to make a patch.
  const patch: ProfileUpdateRequest = {
    ...(name !== before.name && { name }),
    ...(username !== before.username && { username }),
    ...(bio !== before.bio && { bio: bio || null }),
    ...(is_private !== before.is_private && { is_private }),
    ...(episode_notifications_enabled !== before.episode_notifications_enabled && {
      episode_notifications_enabled,
    }),
    ...selection,
  }
  return Object.keys(patch).length > 0 ? patch : null
}

type Appearance = Pick<AccountProfileResponse, 'avatar' | 'cover' | 'avatar_frame' | 'name_color'>

/** A preview of the profile with the chosen cosmetics. */
export function previewAppearance(
  selection: CosmeticSelection,
  user: AccountProfileResponse,
  items: readonly CosmeticItemResponse[],
): Appearance {
  // With no choice, or null, the id sought is undefined and no item is found. An avatar or cover
  // then falls back to the saved one. A frame or colour does so only when its choice is undefined;
  // null, or an asset that isn't among the items, shows none.
  const chosen = (kind: CosmeticKind) => items.find(({ id }) => id === selection[kind]?.asset_id)
  return {
    avatar: chosen('avatar')?.url ?? user.avatar,
    cover: chosen('cover')?.url ?? user.cover,
    avatar_frame:
      selection.frame === undefined ? user.avatar_frame : (chosen('frame')?.url ?? null),
    name_color:
      selection.name_color === undefined
        ? user.name_color
        : (chosen('name_color')?.appearance ?? null),
  }
}

/** The id of the chosen or current cosmetic of a kind; null when there is none, or the viewer doesn't own it. */
export function selectedCosmetic(
  kind: CosmeticKind,
  selection: CosmeticSelection,
  user: AccountProfileResponse,
  items: readonly CosmeticItemResponse[],
): string | null {
  const choice = selection[kind]
  // Null is a choice too, so it must return here and not fall through to what the user wears now.
  if (choice !== undefined) return choice?.asset_id ?? null
  const current = user[kind === 'frame' ? 'avatar_frame' : kind]
  // The profile gives a URL or a colour's appearance, not an asset id, so the worn item is found
  // by that value. The null check keeps an item whose value is null from matching a user who wears
  // nothing.
  const isCurrent = (item: CosmeticItemResponse) =>
    current !== null && current === (kind === 'name_color' ? item.appearance : item.url)
  return items.find((item) => item.kind === kind && isCurrent(item))?.id ?? null
}
