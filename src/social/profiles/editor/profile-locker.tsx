/*
 * Lets the viewer try on owned cosmetics and hands changes of the outfit to the parent, which
 * keeps it. The only state here is whether the original look is shown instead. The loaded items
 * feed the preview, the picker's list and its selected mark; until they arrive the list is empty
 * and the picker isn't rendered. Admins also get an upload button for avatars and covers, whose
 * result doesn't go into the outfit.
 */
import { useState } from 'react'
import {
  FittingRoomLayout,
  ProfileAppearancePreview,
} from '@/progression/cosmetics/profile-appearance-preview'
import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { QueryProblem } from '@/shared/ui/query-problem'
import { OwnedCosmeticPicker } from '../identity/owned-cosmetic-picker'
import { UploadButton } from '../identity/upload-button'
import type { useProfileCosmetics } from '../identity/use-profile-cosmetics'
import { lookIn, type Outfit, type ProfileForm, selectedCosmetic } from './profile-form'

/** What can be taken off altogether. */
const clearLabels: Partial<Record<CosmeticKind, string>> = {
  frame: 'Без рамки',
  name_color: 'Без цвета',
}

interface ProfileLockerProps {
  kind: CosmeticKind
  onKindChange: (kind: CosmeticKind) => void
  user: AccountProfileResponse
  form: ProfileForm
  outfit: Outfit
  onOutfitChange: (outfit: Outfit) => void
  cosmetics: ReturnType<typeof useProfileCosmetics>
  disabled: boolean
}

/** What the viewer owns, tried on before it is worn. */
export function ProfileLocker(props: ProfileLockerProps) {
  const { kind, onKindChange, user, form, outfit, onOutfitChange, cosmetics, disabled } = props
  const [original, setOriginal] = useState(false)
  const { query, upload, uploading } = cosmetics
  const items: CosmeticItemResponse[] = query.data?.items ?? []
  // An empty outfit stands for no choice at all. The picker below takes its avatar from the real
  // outfit, so this switch doesn't affect it.
  const look = lookIn(original ? {} : outfit, user, items)
  const name = form.name || 'Твой ник'
  const dress = (choice: Outfit) => {
    // The choice replaces its own kind and keeps the others: an outfit with a frame, given a null
    // name_color, ends up with both keys.
    onOutfitChange({ ...outfit, ...choice })
    // Otherwise a choice made while the original is shown would not appear in the preview.
    setOriginal(false)
  }
  // Undefined for an avatar or cover, so the picker gets no way to clear them: here they can only
  // be replaced.
  const clearLabel = clearLabels[kind]
  return (
    <FittingRoomLayout
      activeKind={kind}
      onKindChange={onKindChange}
      original={original}
      onOriginalChange={setOriginal}
      disabled={disabled}
      preview={
        <ProfileAppearancePreview
          avatar={look.avatar}
          cover={look.cover}
          frame={look.avatar_frame}
          color={look.name_color}
          name={(original && user.name) || name}
          username={original ? user.username : form.username || null}
        />
      }
    >
      {query.isPending && <p role="status">Загрузка…</p>}
      <QueryProblem query={query} text="Не удалось загрузить предметы" />
      {query.isSuccess && (
        <OwnedCosmeticPicker
          key={kind}
          items={items.filter((item) => item.kind === kind)}
          selected={selectedCosmetic(kind, outfit, user, items)}
          name={name}
          avatar={lookIn(outfit, user, items).avatar}
          disabled={disabled}
          onSelect={(choice) => dress({ [kind]: choice })}
          clear={
            clearLabel ? { label: clearLabel, onClear: () => dress({ [kind]: null }) } : undefined
          }
        />
      )}
      {user.is_admin && (kind === 'avatar' || kind === 'cover') && (
        <UploadButton
          disabled={disabled}
          uploading={uploading}
          onFile={(file) =>
            upload(file, () => {
              // It is worn already.
              const { [kind]: _replaced, ...rest } = outfit
              // The kind is dropped and not set to null, because null means taking the item off.
              // Choices of other kinds stay in the outfit.
              onOutfitChange(rest)
            })
          }
        />
      )}
    </FittingRoomLayout>
  )
}
