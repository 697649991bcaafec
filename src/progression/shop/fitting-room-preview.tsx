/*
 * Previews a profile in which each appearance slot is resolved separately: the selected item
 * first, then the viewer's own value, then the default or null.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { ProfileAppearancePreview } from '../cosmetics/profile-appearance-preview'
import type { Cart } from './fitting-room-cart'
import { previewNickname } from './shop-labels'

interface FittingRoomPreviewProps {
  items: Cart
  /** Null for guests, who see the default profile. */
  profile: AccountProfileResponse | null
}

/** The viewer's profile with the selected items. */
export function FittingRoomPreview({ items, profile }: FittingRoomPreviewProps) {
  // Finds the first selected item of the kind, or undefined, and `??` then falls through to the
  // profile. Name colours are read from `appearance`, the other kinds from `url`.
  const selected = (kind: Cart[number]['kind']) => items.find((item) => item.kind === kind)
  const { defaultAvatar, cover } = profileCosmeticsConfig
  return (
    <ProfileAppearancePreview
      avatar={selected('avatar')?.url ?? profile?.avatar ?? defaultAvatar}
      cover={selected('cover')?.url ?? profile?.cover ?? cover}
      frame={selected('frame')?.url ?? profile?.avatar_frame ?? null}
      color={selected('name_color')?.appearance ?? profile?.name_color ?? null}
      name={previewNickname(profile)}
      username={profile?.username ?? null}
    />
  )
}
