/*
 * The dialog for a list's name, shared by creation and renaming: `labels` and `save` make the
 * difference. The typed text lives in `NameForm`, while the request and its pending state live in
 * the outer component. A submit passes the text up to `submit`, which either closes at once or
 * runs `save`. While that runs, `pending` comes back down and disables the field and all the ways
 * to close.
 */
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
  labels: { title: string; description: string; submit: string; icon: Icon; successText: string }
  open: boolean
  /** Empty for a new list. */
  currentName: string
  /**
   * Its result is ignored; only success or rejection counts. The signal should be passed on to the
   * request.
   */
  save: (name: string, signal: AbortSignal) => Promise<unknown>
  onClose: () => void
}

/** Creates or renames a list. The dialog can't be closed while it saves. */
export function CustomListNameDialog(props: CustomListNameDialogProps) {
  const { labels, open, currentName, save, onClose } = props
  // Refreshes the custom lists, so callers needn't do it in `save`.
  const { run, pending } = useScopedOperation('name', { refresh: invalidateCustomLists })

  function submit(name: string): void {
    // Compares the normalized text, so a rename that normalization undoes closes the dialog
    // without a request or a toast. `save` below still gets the text as typed.
    if (normalizeNameText(name) === currentName) {
      onClose()
      return
    }
    void run(
      (signal) => save(name, signal),
      () => {
        // Runs only on success. After a failure the dialog stays open with the text, ready for
        // another try.
        onClose()
        toast.success(labels.successText)
      },
    )
  }
  return (
    <Dialog open={open} onOpenChange={(next) => !next && !pending && onClose()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{labels.title}</DialogTitle>
          <DialogClose disabled={pending} />
          <DialogDescription>{labels.description}</DialogDescription>
        </DialogHeader>
        <NameForm
          labels={labels}
          currentName={currentName}
          saving={pending}
          onSubmit={submit}
          onCancel={onClose}
        />
      </DialogContent>
    </Dialog>
  )
}

interface NameFormProps extends Pick<CustomListNameDialogProps, 'labels' | 'currentName'> {
  saving: boolean
  /**
   * Gets the text as typed, not normalized.
   */
  onSubmit: (name: string) => void
  onCancel: () => void
}

/** Mounted with the dialog, so that closing it discards the text. */
function NameForm({ labels, currentName, saving, onSubmit, onCancel }: NameFormProps) {
  // `currentName` is only the starting value: if it changes while the form is open, the typed text
  // stays.
  const [name, setName] = useState(currentName)
  return (
    <form
      onSubmit={(event) => {
        // Keeps the browser from submitting the form itself and reloading the page.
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
          <PendingIcon icon={labels.icon} pending={saving} />
          {labels.submit}
        </Button>
      </DialogFooter>
    </form>
  )
}
