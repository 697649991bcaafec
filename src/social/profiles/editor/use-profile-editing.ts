import { useState } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type {
  AccountProfileResponse,
  ProfileUpdateRequest,
} from '@/shared/contracts/profiles.contract'
import { useProfileCosmetics } from '../cosmetics/use-profile-cosmetics'
import { useAccountLinking } from '../linked-accounts/use-account-linking'
import {
  buildProfilePatch,
  type CosmeticSelection,
  type ProfileForm,
  profileFormFromUser,
} from './profile-form'

export interface ProfileEditorProps {
  user: AccountProfileResponse
  saving: boolean
  /** Resolves to whether the profile was saved. */
  save: (patch: ProfileUpdateRequest) => Promise<boolean>
  onClose: () => void
}

/** What both sides of the editor share, the fields and the wardrobe: each shows what was changed in the other. */
export function useProfileEditing({ user, saving, save, onClose }: ProfileEditorProps) {
  // What hasn't been changed here follows the profile, which another tab may change meanwhile.
  const saved = profileFormFromUser(user)
  const [edits, setEdits] = useState<Partial<ProfileForm>>({})
  const form = { ...saved, ...edits }
  const [outfit, setOutfit] = useState<CosmeticSelection>({})
  const [wardrobe, setWardrobe] = useState<CosmeticKind | null>(null)
  const linking = useAccountLinking(user)
  const cosmetics = useProfileCosmetics(user, wardrobe === 'cover' ? 'cover' : 'avatar', true)
  const { uploading } = cosmetics
  return {
    user,
    saving,
    save,
    onClose,
    form,
    edit: (change: Partial<ProfileForm>) => setEdits({ ...edits, ...change }),
    outfit,
    setOutfit,
    /** All that differs from the profile; null when nothing does. */
    changes: buildProfilePatch(saved, form, outfit),
    /** The kind of things that the wardrobe shows. Null while the fields are shown. */
    wardrobe,
    setWardrobe,
    linking,
    cosmetics,
    isBusy: saving || linking.busy || uploading,
    /** The editor can't be left now. */
    isLocked: saving || linking.blocksDismissal || uploading,
  }
}

export type ProfileEditing = ReturnType<typeof useProfileEditing>
