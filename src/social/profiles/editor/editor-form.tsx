import { type FormEvent, type ReactNode, useId } from 'react'
import type { ProfileUpdateRequest } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { DialogClose } from '@/shared/ui/overlays/dialog'
import type { ProfileEditing } from './use-profile-editing'

interface EditorSideProps {
  editing: ProfileEditing
  /** Stands beside the button that closes the editor. */
  head: ReactNode
  /** What "Сохранить" sends; null while there is nothing to save, or something is wrong. */
  patch: ProfileUpdateRequest | null
  onSaved: () => void
  children: ReactNode
}

/** What the editor shows at a time: its head, a form, and the buttons that end it. */
export function EditorForm({ editing, head, patch, onSaved, children }: EditorSideProps) {
  const { saving, save, isBusy, isLocked, onClose } = editing
  const formId = useId()

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (patch && !isBusy && (await save(patch))) onSaved()
  }
  return (
    <>
      <div className="editor-head">
        {head}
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
