/*
 * Shows a button that opens a dialog for putting one title into the viewer's custom lists. The
 * dialog's body is either the list choices or the create form, switched by a local flag. Both get
 * the same operation, so its pending flag covers a change from either view and keeps the dialog
 * from closing meanwhile.
 */
import { ListPlus, Plus } from 'lucide-react'
import { useState } from 'react'
import { invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'
import { CustomListChoices } from './custom-list-choices'
import { CustomListCreateForm } from './custom-list-create-form'

/** Adds a title to the viewer's custom lists, or removes it. Hidden for guests. */
export function CustomListDialog({ animeId }: { animeId: number }) {
  const { user } = useAuthSession()
  // Remounted, and so closed, for another viewer or title.
  return user && <AddToListDialog key={`${user.id} ${animeId}`} animeId={animeId} />
}

function AddToListDialog({ animeId }: { animeId: number }) {
  const [open, setOpen] = useState(false)
  const [creating, setCreating] = useState(false)
  // Created here rather than in the views, so that it survives the switch between them. The scope
  // text is constant; another viewer or title is dealt with by the remount through the key above.
  const operation = useScopedOperation('lists of a title', { refresh: invalidateCustomLists })
  const { pending } = operation
  const handleOpenChange = (nextOpen: boolean) => {
    // Requests to open or close are dropped while a change runs. Otherwise each of them also
    // leaves the create form, so the dialog opens on the choices.
    if (pending) return
    setOpen(nextOpen)
    setCreating(false)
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
          // With the choices on show, Escape keeps its default and closes the dialog through
          // handleOpenChange, which still refuses while a change is pending.
          if (!creating) return
          // Escape first closes the form, then the dialog.
          event.preventDefault()
          // The default is already prevented at this point, so Escape has no effect during a
          // pending creation: the form stays mounted and keeps the typed name.
          if (!pending) setCreating(false)
        }}
      >
        <DialogHeader>
          <DialogTitle>Кастомные списки</DialogTitle>
          <DialogClose disabled={pending} />
          <DialogDescription>Отметьте списки, в которых должно быть это аниме.</DialogDescription>
        </DialogHeader>
        <div className="grid gap-3">
          {creating ? (
            <CustomListCreateForm
              animeId={animeId}
              operation={operation}
              onClose={() => setCreating(false)}
            />
          ) : (
            <>
              <Button
                variant="ghost"
                className="w-full border border-dashed border-input"
                disabled={pending}
                onClick={() => setCreating(true)}
              >
                <Plus className="icon" />
                Создать список
              </Button>
              <CustomListChoices animeId={animeId} operation={operation} />
            </>
          )}
        </div>
      </DialogContent>
    </Dialog>
  )
}
