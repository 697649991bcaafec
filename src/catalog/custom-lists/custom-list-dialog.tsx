import { ListPlus } from 'lucide-react'
import { useState } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/button'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/dialog'
import { CustomListChoices } from './custom-list-choices'
import { CustomListCreateForm } from './custom-list-create-form'
import { useCustomListDialog } from './use-custom-list-dialog'

/** Puts a title into the viewer's own lists, and takes it out of them. Guests see nothing. */
export function CustomListDialog({ animeId }: { animeId: number }) {
  const { user } = useAuthSession()
  // For another viewer or another title it begins anew, closed.
  return user && <ViewersDialog key={`${user.id} ${animeId}`} animeId={animeId} />
}

function ViewersDialog({ animeId }: { animeId: number }) {
  const [open, setOpen] = useState(false)
  const dialog = useCustomListDialog(animeId, open)
  const { creating, isBusy, resetCreationState } = dialog
  const handleOpenChange = (wanted: boolean) => {
    if (isBusy) return
    setOpen(wanted)
    if (!wanted) resetCreationState()
  }
  return (
    <Dialog open={open} onOpenChange={handleOpenChange}>
      <DialogTrigger asChild>
        <Button variant="outline">
          <ListPlus className="icon" />
          Добавить в список
        </Button>
      </DialogTrigger>
      <DialogContent
        onEscapeKeyDown={(event) => {
          if (!creating) return
          // The key takes back the form for a new list, and only then closes the dialog.
          event.preventDefault()
          resetCreationState()
        }}
      >
        <DialogHeader>
          <DialogTitle>Кастомные списки</DialogTitle>
          <DialogClose disabled={isBusy} />
          <DialogDescription>Отметьте списки, в которых должно быть это аниме.</DialogDescription>
        </DialogHeader>
        <div className="grid gap-3">
          <CustomListCreateForm
            creating={creating}
            name={dialog.newListName}
            busy={isBusy}
            onOpen={() => dialog.setCreating(true)}
            onNameChange={dialog.setNewListName}
            onCreate={dialog.handleCreateList}
            onCancel={resetCreationState}
          />
          {!creating && (
            <CustomListChoices
              lists={dialog.lists}
              selectedListIds={dialog.selectedListIds}
              activeListId={dialog.activeListId}
              busy={isBusy}
              isListsLoading={dialog.isListsLoading}
              isContainingLoading={dialog.isContainingLoading}
              readError={dialog.readError}
              onRetry={dialog.retryReads}
              onToggle={dialog.handleToggleList}
            />
          )}
        </div>
      </DialogContent>
    </Dialog>
  )
}
