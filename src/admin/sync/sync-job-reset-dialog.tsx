/*
 * Asks for confirmation and then requests the reset of one sync job. A success shows a toast and
 * closes the dialog; a failure leaves it open with the error text, so the administrator can try
 * again.
 */
import { useState } from 'react'
import { type SyncJobName, syncJobLabels } from '@/shared/contracts/tables/sync-jobs'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import { toast } from '@/shared/ui/toasts/toast'
import { useSyncJobReset } from './sync-jobs-api'

interface SyncJobResetDialogProps {
  jobName: SyncJobName
  /** The list is loading, or has failed to load. */
  unavailable: boolean
  onClose: () => void
}

export function SyncJobResetDialog({ jobName, unavailable, onClose }: SyncJobResetDialogProps) {
  const { errorText, pending, reset } = useSyncJobReset(jobName)
  // Closing takes two steps: isOpen turns false first, and onClose runs when ConfirmationDialog
  // reports that it has closed. The parent unmounts the dialog in onClose, so each opening starts
  // with a fresh true.
  const [isOpen, setOpen] = useState(true)
  const finish = () => {
    toast.success('Сброс задачи запрошен')
    setOpen(false)
  }
  return (
    <ConfirmationDialog
      open={isOpen}
      onOpenChange={setOpen}
      onClosed={onClose}
      title="Сбросить задачу"
      description={`Для задачи «${syncJobLabels[jobName]}» будет сохранён запрос сброса. Работающий воркер начнёт её заново после завершения текущего запуска.`}
      confirmLabel="Сбросить"
      pendingLabel="Сброс..."
      isPending={pending}
      confirmDisabled={unavailable}
      error={errorText}
      onConfirm={() => void reset(finish)}
    />
  )
}
