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

/** The state of the profile editor, shared by the form and the cosmetics. */
export function useProfileEditing({ user, saving, save, onClose }: ProfileEditorProps) {
  // Unchanged fields follow the saved profile, which another tab may update.
  const saved = profileFormFromUser(user)
  const [edits, setEdits] = useState<Partial<ProfileForm>>({})
  const form = { ...saved, ...edits }
  const [selection, setSelection] = useState<CosmeticSelection>({})
  const [cosmeticKind, setCosmeticKind] = useState<CosmeticKind | null>(null)
  const linking = useAccountLinking(user)
  const cosmetics = useProfileCosmetics(user, cosmeticKind === 'cover' ? 'cover' : 'avatar', true)
  const { uploading } = cosmetics
  return {
    user,
    saving,
    save,
    onClose,
    form,
    edit: (change: Partial<ProfileForm>) => setEdits({ ...edits, ...change }),
    selection,
    setSelection,
    /** The changes to save; null when there are none. */
    changes: buildProfilePatch(saved, form, selection),
    /** The kind of cosmetics that is being chosen; null while the form is open. */
    cosmeticKind,
    setCosmeticKind,
    linking,
    cosmetics,
    isBusy: saving || linking.busy || uploading,
    /** The editor can't be closed now. */
    isLocked: saving || linking.blocksDismissal || uploading,
  }
}

export type ProfileEditing = ReturnType<typeof useProfileEditing>
