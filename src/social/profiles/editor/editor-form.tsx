import { type FormEvent, type ReactNode, useId } from 'react'
import type { ProfileUpdateRequest } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { DialogClose } from '@/shared/ui/overlays/dialog'
import type { ProfileEditing } from './use-profile-editing'

interface EditorFormProps {
  editing: ProfileEditing
  /** Shown beside the close button. */
  header: ReactNode
  /** The changes to save; null when there are none, or the form is invalid. */
  patch: ProfileUpdateRequest | null
  onSaved: () => void
  children: ReactNode
}

/** The layout of the editor's dialog: header, form, and the "Отмена" and "Сохранить" buttons. */
export function EditorForm({ editing, header, patch, onSaved, children }: EditorFormProps) {
  const { saving, save, isBusy, isLocked, onClose } = editing
  const formId = useId()

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (patch && !isBusy && (await save(patch))) onSaved()
  }
  return (
    <>
      <div className="editor-head">
        {header}
        <DialogClose disabled={isLocked} />
      </div>
      <form id={formId} aria-label="Редактирование профиля" onSubmit={submit}>
        {children}
      </form>
      <div className="editor-foot">
        <Button variant="outline" disabled={isLocked} onClick={onClose}>
          Отмена
        </Button>
        <LoadingButton
          type="submit"
          form={formId}
          label="Сохранить"
          pendingLabel="Сохранение…"
          pending={saving}
          disabled={patch === null || isBusy}
        />
      </div>
    </>
  )
}
