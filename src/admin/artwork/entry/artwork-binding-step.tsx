/*
 * Links the choice of a film or season with the editing of its images. Submitting the form sets
 * the binding, the binding drives the catalog query, and the resulting catalog feeds the selection
 * editor. Typing in the form marks the fields as edited, which disables the editor until a binding
 * is loaded again. The entry is frozen on mount, so a background refetch can't replace the version
 * being edited.
 */
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import type { ArtworkEntryResponse } from '@/shared/contracts/admin-artwork.contract'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { type ArtworkSave, useArtworkCatalog } from '../artwork-api'
import { ArtworkBindingForm } from './artwork-binding-form'
import { ArtworkSelectionEditor } from './artwork-selection-editor'

interface ArtworkBindingStepProps {
  entry: ArtworkEntryResponse
  action: ArtworkSave
  onSaved: () => void
}

/** Binds a title to its film or season on TMDB, and offers the images found there. */
export function ArtworkBindingStep({ entry, action, onSaved }: ArtworkBindingStepProps) {
  // Edits the version that was opened. The server rejects the save if the entry has changed since.
  const [opened] = useState(entry)
  // Starts from the stored binding, so a title that already has one loads its images at once. Null
  // keeps the query idle until the form is submitted.
  const [binding, setBinding] = useState(opened.selection?.binding ?? null)
  /** The fields differ from what was loaded. */
  const [isEdited, setEdited] = useState(false)
  const query = useArtworkCatalog(opened.anime_id, binding)
  // May hold a catalog while the query isn't in the success state, which is why the fieldset below
  // checks isSuccess separately.
  const catalog = availableData(query)
  // The editor's key is built from the binding, so going from "tv 1399 1" to "tv 1399 2" remounts
  // it and drops its local state. Loading an equal binding gives the same key and keeps that
  // state.
  return (
    <>
      <p className="hint">
        Укажите ID фильма или сериала из адреса его страницы на TMDB. Для сериала нужен точный
        сезон, соответствующий этой карточке аниме.
      </p>
      <ArtworkBindingForm
        initial={binding}
        onLoad={(next) => {
          setBinding(next)
          // The fields and the loaded binding agree again, so the editor is no longer blocked by
          // the edit flag.
          setEdited(false)
        }}
        onEdit={() => setEdited(true)}
        pending={query.isFetching || action.pending}
      />
      {binding && query.isPending && (
        <>
          <p role="status" className="type-card">
            Загружаем изображения…
          </p>
          <div className="art-preview">
            <i className="bone frame" />
            <i className="bone poster" />
          </div>
        </>
      )}
      <QueryErrorAlert query={query} text={describeError} />
      {binding && catalog && (
        <fieldset disabled={!query.isSuccess || isEdited}>
          <ArtworkSelectionEditor
            key={`${binding.media_type} ${binding.tmdb_id} ${binding.season_number}`}
            entry={opened}
            binding={binding}
            catalog={catalog}
            action={action}
            onSaved={onSaved}
          />
        </fieldset>
      )}
    </>
  )
}
