import { clsx } from 'clsx'
import { useState } from 'react'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { Dialog, DialogContent } from '@/shared/ui/overlays/dialog'
import { CosmeticsEditor } from '../cosmetics/cosmetics-editor'
import { ProfileFields } from './profile-fields'
import { type ProfileEditorProps, useProfileEditing } from './use-profile-editing'
import './profile-editor.css'

/** Changes the viewer's own profile: the fields, or the wardrobe that their pictures lead to. */
export function ProfileEditor(props: ProfileEditorProps) {
  const editing = useProfileEditing(props)
  const { wardrobe, setWardrobe, isLocked } = editing
  /** What the viewer has pressed to get to the wardrobe, and comes back to. */
  const [dressed, setDressed] = useState<CosmeticKind | null>(null)
  return (
    <Dialog open onOpenChange={(open) => !open && !isLocked && props.onClose()}>
      <DialogContent
        className={clsx('editor', wardrobe && 'editor-wide')}
        aria-describedby={undefined}
        onEscapeKeyDown={(event) => {
          if (!wardrobe) return
          event.preventDefault()
          if (!isLocked) setWardrobe(null)
        }}
        onPointerDownOutside={(event) => {
          // A slip of the hand may not cost the viewer what they have changed.
          if (editing.changes) event.preventDefault()
        }}
      >
        {wardrobe ? (
          <CosmeticsEditor editing={editing} kind={wardrobe} />
        ) : (
          <ProfileFields
            editing={editing}
            dressed={dressed}
            onDress={(kind) => {
              setWardrobe(kind)
              setDressed(kind)
            }}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}
