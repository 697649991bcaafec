import { isValidCustomListName } from '@/catalog/custom-lists/custom-list-api'
import { CustomListNameField } from '@/catalog/custom-lists/custom-list-name-field'
import { Button } from '@/shared/ui/button'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/dialog'
import type { Icon } from '@/shared/ui/icon'
import { PendingIcon } from '@/shared/ui/pending-icon'

interface CustomListNameDialogProps {
  words: { title: string; description: string; submit: string; icon: Icon }
  open: boolean
  name: string
  saving: boolean
  onNameChange: (name: string) => void
  onSubmit: () => void
  onClose: () => void
}

/** Asks for the name of a list. It can't be left while the name is being saved. */
export function CustomListNameDialog(props: CustomListNameDialogProps) {
  const { words, name, saving, onClose } = props
  return (
    <Dialog open={props.open} onOpenChange={(open) => !open && !saving && onClose()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{words.title}</DialogTitle>
          <DialogClose disabled={saving} />
          <DialogDescription>{words.description}</DialogDescription>
        </DialogHeader>
        <form
          onSubmit={(event) => {
            event.preventDefault()
            props.onSubmit()
          }}
        >
          <CustomListNameField value={name} disabled={saving} onValueChange={props.onNameChange} />
          <DialogFooter>
            <Button variant="outline" disabled={saving} onClick={onClose}>
              Отмена
            </Button>
            <Button type="submit" disabled={saving || !isValidCustomListName(name)}>
              <PendingIcon icon={words.icon} pending={saving} />
              {words.submit}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
