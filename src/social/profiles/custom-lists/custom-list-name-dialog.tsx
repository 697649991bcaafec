import { useState } from 'react'
import { isValidCustomListName } from '@/catalog/custom-lists/custom-list-api'
import { CustomListNameField } from '@/catalog/custom-lists/custom-list-name-field'
import { invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { Button } from '@/shared/ui/controls/button'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import type { Icon } from '@/shared/ui/icons/icon'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { toast } from '@/shared/ui/toasts/toast'

interface CustomListNameDialogProps {
  words: { title: string; description: string; submit: string; icon: Icon; outcome: string }
  open: boolean
  /** Empty for a list to come. */
  currentName: string
  save: (name: string, signal: AbortSignal) => Promise<unknown>
  onClose: () => void
}

/** Asks for the name of a list and saves it. It can't be left meanwhile. */
export function CustomListNameDialog(props: CustomListNameDialogProps) {
  const { words, open, currentName, save, onClose } = props
  const { run, pending } = useScopedOperation('name', { refresh: invalidateCustomLists })

  function submit(name: string): void {
    if (normalizeNameText(name) === currentName) {
      onClose()
      return
    }
    void run(
      (signal) => save(name, signal),
      () => {
        onClose()
        toast.success(words.outcome)
      },
    )
  }
  return (
    <Dialog open={open} onOpenChange={(next) => !next && !pending && onClose()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{words.title}</DialogTitle>
          <DialogClose disabled={pending} />
          <DialogDescription>{words.description}</DialogDescription>
        </DialogHeader>
        <NameForm
          words={words}
          currentName={currentName}
          saving={pending}
          onSubmit={submit}
          onCancel={onClose}
        />
      </DialogContent>
    </Dialog>
  )
}

interface NameFormProps extends Pick<CustomListNameDialogProps, 'words' | 'currentName'> {
  saving: boolean
  onSubmit: (name: string) => void
  onCancel: () => void
}

/** Lives as long as the dialog is open: a name that wasn't saved is gone with it. */
function NameForm({ words, currentName, saving, onSubmit, onCancel }: NameFormProps) {
  const [name, setName] = useState(currentName)
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault()
        onSubmit(name)
      }}
    >
      <CustomListNameField value={name} disabled={saving} onValueChange={setName} />
      <DialogFooter>
        <Button variant="outline" disabled={saving} onClick={onCancel}>
          Отмена
        </Button>
        <Button type="submit" disabled={saving || !isValidCustomListName(name)}>
          <PendingIcon icon={words.icon} pending={saving} />
          {words.submit}
        </Button>
      </DialogFooter>
    </form>
  )
}
