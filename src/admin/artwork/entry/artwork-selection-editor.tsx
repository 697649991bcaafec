/*
 * Lets an administrator choose the poster and banner of one title and save them together. A single
 * selection in local state feeds both the preview and the pickers, and the pickers replace it
 * through `setSelection`. Nothing is sent until the save button passes the current selection to
 * `action.save`, whose pending and error state controls the rest of the form.
 */
import { useState } from 'react'
import { AppError } from '@/shared/api/errors/api-errors'
import type {
  ArtworkBindingRequest,
  ArtworkCatalogResponse,
  ArtworkEntryResponse,
} from '@/shared/contracts/admin-artwork.contract'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { DialogFooter } from '@/shared/ui/overlays/dialog'
import type { ArtworkSave } from '../artwork-api'
import { ArtworkImagePicker } from './artwork-image-picker'
import { ArtworkPreview } from './artwork-preview'
import { artworkKinds, displayedImage, initialSelection } from './artwork-selection'

interface ArtworkSelectionEditorProps {
  entry: ArtworkEntryResponse
  binding: ArtworkBindingRequest
  catalog: ArtworkCatalogResponse
  action: ArtworkSave
  onSaved: () => void
}

export function ArtworkSelectionEditor(props: ArtworkSelectionEditorProps) {
  const { entry, binding, catalog, action, onSaved } = props
  // The initial selection is computed on mount only. A new `entry`, `binding` or `catalog` doesn't
  // reset what was chosen, so the parent has to remount the editor to start from other data.
  const [selection, setSelection] = useState(() => initialSelection(entry, binding, catalog))
  const { error, errorText } = action
  // Saving the same selection again won't help.
  const isOutdated = error instanceof AppError && error.code === 'ARTWORK_CONFLICT'
  // Each picker gets the whole selection, and what it hands to `setSelection` replaces both kinds
  // at once, so it has to carry the other kind's values along. `canFocus` is false only if nothing
  // is selected and the title has no image of its own. The fieldset blocks changes while a save is
  // running, so the selection can't drift from the one being sent.
  return (
    <>
      <ArtworkPreview entry={entry} selection={selection} catalog={catalog} />
      <fieldset disabled={action.pending}>
        {artworkKinds.map((kind) => (
          <ArtworkImagePicker
            key={kind}
            kind={kind}
            catalog={catalog}
            selection={selection}
            canFocus={displayedImage(entry, selection, kind) !== null}
            onChange={setSelection}
          />
        ))}
      </fieldset>
      <div className="lasting-foot">
        {errorText && (
          <div role="alert">
            <p className="error">{errorText}</p>
            {isOutdated && (
              <p className="hint">
                Эти изображения уже изменил кто-то другой. Закройте окно и откройте аниме снова.
              </p>
            )}
          </div>
        )}
        <DialogFooter>
          <LoadingButton
            label="Сохранить изображения"
            pendingLabel="Сохраняем…"
            pending={action.pending}
            onClick={() => void action.save(selection, onSaved)}
          />
        </DialogFooter>
      </div>
    </>
  )
}
