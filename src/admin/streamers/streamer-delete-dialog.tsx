/*
 * Asks for confirmation before deleting a streamer and runs the deletion. Confirming passes the
 * request to `run`, whose callback closes the dialog; the pending state and the error text are
 * shown inside it. The parent hears of it through `onClosed`, not at the moment the open state
 * changes.
 */
import { useState } from 'react'
import type { StreamerSummary } from '@/shared/contracts/streamers.contract'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import { deleteStreamer } from '@/streamers/streamer-drafts-api'
import { useStreamerMutation } from './use-streamer-mutation'

interface StreamerDeleteDialogProps {
  /** Only this version is deleted; the server rejects the request if there is a newer one. */
  streamer: StreamerSummary
  /** The list is loading, or has failed to load. */
  unavailable: boolean
  onClose: () => void
}

export function StreamerDeleteDialog(props: StreamerDeleteDialogProps) {
  const { streamer, unavailable, onClose } = props
  // Starts open, because mounting the component is what opens the dialog. The parent should keep
  // it mounted until `onClose` is called.
  const [isOpen, setOpen] = useState(true)
  // The error text is shown in the dialog, which closes only through `setOpen`, so a failed
  // attempt can be repeated from there.
  const { errorText, run, pending } = useStreamerMutation('delete-streamer', streamer)
  return (
    <ConfirmationDialog
      open={isOpen}
      onOpenChange={setOpen}
      onClosed={onClose}
      title={`Удалить ${streamer.name}?`}
      description="Архив этого стримера и ссылки на записи будут удалены."
      confirmLabel="Удалить"
      pendingLabel="Удаление…"
      confirmVariant="destructive"
      confirmDisabled={unavailable}
      isPending={pending}
      error={errorText}
      onConfirm={() =>
        void run(
          (options) => deleteStreamer(streamer, options),
          () => setOpen(false),
        )
      }
    />
  )
}
