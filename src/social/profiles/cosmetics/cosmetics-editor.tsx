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

/** What can be taken off altogether. */
const clearLabels: Partial<Record<CosmeticKind, string>> = {
  frame: 'Без рамки',
  name_color: 'Без цвета',
}

interface ProfileWardrobeProps {
  editing: ProfileEditing
  kind: CosmeticKind
}

/** What the viewer owns, tried on before it is worn. It is saved on its own, whatever stands in the fields. */
export function CosmeticsEditor({ editing, kind }: ProfileWardrobeProps) {
  const { user, form, outfit, setOutfit, setWardrobe, cosmetics, isBusy, isLocked } = editing
  const [original, setOriginal] = useState(false)
  const { query, upload, uploading } = cosmetics
  const items: CosmeticItemResponse[] = query.data?.items ?? []
  const look = previewAppearance(original ? {} : outfit, user, items)
  const name = form.name || 'Твой ник'
  const dress = (choice: CosmeticSelection) => {
    setOutfit({ ...outfit, ...choice })
    setOriginal(false)
  }
  const clearLabel = clearLabels[kind]
  return (
    <EditorForm
      editing={editing}
      head={
        <>
          <Button
            variant="ghost"
            size="icon"
            aria-label="Назад к профилю"
            disabled={isLocked}
            onClick={() => setWardrobe(null)}
          >
            <ArrowLeft className="icon" />
          </Button>
          <DialogTitle>Шкафчик</DialogTitle>
        </>
      }
      patch={Object.keys(outfit).length > 0 ? outfit : null}
      onSaved={() => {
        setOutfit({})
        setWardrobe(null)
      }}
    >
      <fieldset className="contents" disabled={isBusy}>
        <FittingRoomLayout
          activeKind={kind}
          onKindChange={setWardrobe}
          original={original}
          onOriginalChange={setOriginal}
          disabled={isBusy}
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
          <QueryErrorAlert query={query} text="Не удалось загрузить предметы" />
          {query.isSuccess && (
            <OwnedCosmeticPicker
              key={kind}
              items={items.filter((item) => item.kind === kind)}
              selected={selectedCosmetic(kind, outfit, user, items)}
              name={name}
              avatar={previewAppearance(outfit, user, items).avatar}
              disabled={isBusy}
              onSelect={(choice) => dress({ [kind]: choice })}
              clear={
                clearLabel
                  ? { label: clearLabel, onClear: () => dress({ [kind]: null }) }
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
                  // It is worn already.
                  const { [kind]: _replaced, ...rest } = outfit
                  setOutfit(rest)
                })
              }
            />
          )}
        </FittingRoomLayout>
      </fieldset>
    </EditorForm>
  )
}
