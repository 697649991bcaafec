/*
 * Asks for confirmation, then removes one title from a custom list. The parent holds the open
 * state through animeId, so both a dismissal and a finished removal have to go through onClose.
 */
import { removeCustomListEntry } from '@/catalog/custom-lists/custom-list-api'
import { invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import { toast } from '@/shared/ui/toasts/toast'

interface EntryRemovalDialogProps {
  listId: string
  /** The title to remove; null while the dialog is closed. */
  animeId: number | null
  onClose: () => void
}

export function EntryRemovalDialog({ listId, animeId, onClose }: EntryRemovalDialogProps) {
  const { run, pending } = useScopedOperation(listId, { refresh: invalidateCustomLists })
  function remove(): void {
    // Nothing is chosen while the dialog is closed. The check also narrows animeId to a number for
    // the request.
    if (animeId === null) return
    // Closing and the toast are in the second callback rather than after run, because the request
    // is still under way when run returns. Until then the dialog stays open in its pending state.
    void run(
      (signal) => removeCustomListEntry(listId, animeId, { signal }),
      () => {
        onClose()
        toast.success('Аниме удалено из списка')
      },
    )
  }
  return (
    <ConfirmationDialog
      open={animeId !== null}
      onOpenChange={(open) => !open && onClose()}
      title="Удалить из списка?"
      description="Это аниме будет удалено только из этого кастомного списка."
      confirmLabel="Удалить"
      confirmVariant="destructive"
      pendingLabel="Удаляем…"
      isPending={pending}
      onConfirm={remove}
    />
  )
}
