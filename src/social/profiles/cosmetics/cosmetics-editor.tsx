/*
 * Lets the viewer try on cosmetics of one kind in the profile editor's dialog and save them.
 * Unsaved choices gather in `selection`, which belongs to `editing` and not to this component, so
 * moving to another kind keeps them. The preview, the marked item and the patch for `EditorForm`
 * are all worked out from that one object on every render. A successful save empties it and closes
 * the cosmetics by setting the kind to null. An uploaded image takes another path: it is stored at
 * once and never enters `selection`.
 */
import { ArrowLeft } from 'lucide-react'
import { useState } from 'react'
import {
  FittingRoomLayout,
  ProfileAppearancePreview,
} from '@/progression/cosmetics/profile-appearance-preview'
import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { DialogTitle } from '@/shared/ui/overlays/dialog'
import { EditorForm } from '../editor/editor-form'
import { type CosmeticSelection, previewAppearance, selectedCosmetic } from '../editor/profile-form'
import type { ProfileEditing } from '../editor/use-profile-editing'
import { ImageUploadButton } from './image-upload-button'
import { OwnedCosmeticPicker } from './owned-cosmetic-picker'

/** The kinds that can be removed. */
const clearLabels: Partial<Record<CosmeticKind, string>> = {
  frame: 'Без рамки',
  name_color: 'Без цвета',
}

interface CosmeticsEditorProps {
  editing: ProfileEditing
  kind: CosmeticKind
}

/** Chooses from the viewer's cosmetics with a preview. It is saved separately from the form's fields. */
export function CosmeticsEditor({ editing, kind }: CosmeticsEditorProps) {
  // `isLocked` holds back only the way out, the back button here, while `isBusy` disables the
  // whole fieldset of choices.
  const { user, form, selection, setSelection, setCosmeticKind, cosmetics, isBusy, isLocked } =
    editing
  // Changes only what the preview shows. `selection` stays as it is, so saving while the original
  // look is shown still sends the unsaved choices.
  const [original, setOriginal] = useState(false)
  const { query, upload, uploading } = cosmetics
  // Empty until the inventory has loaded, so the preview is first worked out without any items.
  const items: CosmeticItemResponse[] = query.data?.items ?? []
  // An empty selection gives the look without the unsaved choices.
  const preview = previewAppearance(original ? {} : selection, user, items)
  // The name as typed in the form, saved or not; the placeholder stands in while the field is
  // empty.
  const name = form.name || 'Твой ник'
  const select = (choice: CosmeticSelection) => {
    // Merges by kind, so one save can carry several. With `{ frame: null }` chosen before, a new
    // colour gives `{ frame: null, name_color: … }`; a second colour replaces only the first.
    setSelection({ ...selection, ...choice })
    // Otherwise the preview would keep showing the original look and the new choice would not be
    // seen.
    setOriginal(false)
  }
  // Undefined for avatar and cover, which then get no button to clear them.
  const clearLabel = clearLabels[kind]
  return (
    <EditorForm
      editing={editing}
      header={
        <>
          <Button
            variant="ghost"
            size="icon"
            aria-label="Назад к профилю"
            disabled={isLocked}
            onClick={() => setCosmeticKind(null)}
          >
            <ArrowLeft className="icon" />
          </Button>
          <DialogTitle>Шкафчик</DialogTitle>
        </>
      }
      patch={Object.keys(selection).length > 0 ? selection : null}
      onSaved={() => {
        // What was just saved must not stay behind as a patch, or it would count as an unsaved
        // change.
        setSelection({})
        setCosmeticKind(null)
      }}
    >
      <fieldset className="contents" disabled={isBusy}>
        <FittingRoomLayout
          activeKind={kind}
          onKindChange={setCosmeticKind}
          original={original}
          onOriginalChange={setOriginal}
          disabled={isBusy}
          preview={
            <ProfileAppearancePreview
              avatar={preview.avatar}
              cover={preview.cover}
              frame={preview.avatar_frame}
              color={preview.name_color}
              name={(original && user.name) || name}
              username={original ? user.username : form.username || null}
            />
          }
        >
          {query.isPending && <p role="status">Загрузка…</p>}
          <QueryErrorAlert query={query} text="Не удалось загрузить предметы" />
          {query.isSuccess && (
            <OwnedCosmeticPicker
              key={kind}
              items={items.filter((item) => item.kind === kind)}
              selected={selectedCosmetic(kind, selection, user, items)}
              name={name}
              avatar={previewAppearance(selection, user, items).avatar}
              disabled={isBusy}
              onSelect={(choice) => select({ [kind]: choice })}
              clear={
                clearLabel
                  ? { label: clearLabel, onClear: () => select({ [kind]: null }) }
                  : undefined
              }
            />
          )}
          {user.is_admin && (kind === 'avatar' || kind === 'cover') && (
            <ImageUploadButton
              disabled={isBusy}
              uploading={uploading}
              onFile={(file) =>
                upload(file, () => {
                  // The upload is already saved: drop an unsaved choice of this kind.
                  const { [kind]: _uploaded, ...rest } = selection
                  // With `{ avatar, frame }` selected, an avatar upload leaves `{ frame }`. If the
                  // old avatar choice stayed, the next save would send it and replace the uploaded
                  // image.
                  setSelection(rest)
                })
              }
            />
          )}
        </FittingRoomLayout>
      </fieldset>
    </EditorForm>
  )
}
