import { clsx } from 'clsx'
import { useState } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { Dialog, DialogContent } from '@/shared/ui/overlays/dialog'
import { CosmeticsEditor } from '../cosmetics/cosmetics-editor'
import { ProfileFields } from './profile-fields'
import { type ProfileEditorProps, useProfileEditing } from './use-profile-editing'
import './profile-editor.css'

/** The dialog that edits the viewer's profile: a form, and the cosmetics that open from it. */
export function ProfileEditor(props: ProfileEditorProps) {
  const editing = useProfileEditing(props)
  const { cosmeticKind, setCosmeticKind, isLocked } = editing
  /** The kind of cosmetics opened last: focus returns to its button. */
  const [lastKind, setLastKind] = useState<CosmeticKind | null>(null)
  return (
    <Dialog open onOpenChange={(open) => !open && !isLocked && props.onClose()}>
      <DialogContent
        className={clsx('editor', cosmeticKind && 'editor-wide')}
        aria-describedby={undefined}
        onEscapeKeyDown={(event) => {
          if (!cosmeticKind) return
          event.preventDefault()
          if (!isLocked) setCosmeticKind(null)
        }}
        onPointerDownOutside={(event) => {
          // A click outside must not discard changes.
          if (editing.changes) event.preventDefault()
        }}
      >
        {cosmeticKind ? (
          <CosmeticsEditor editing={editing} kind={cosmeticKind} />
        ) : (
          <ProfileFields
            editing={editing}
            lastKind={lastKind}
            onOpenCosmetics={(kind) => {
              setCosmeticKind(kind)
              setLastKind(kind)
            }}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}
