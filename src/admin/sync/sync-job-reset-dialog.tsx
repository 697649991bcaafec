import { useState } from 'react'
import { type SyncJobName, syncJobLabels } from '@/shared/contracts/tables/sync-jobs'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'

interface SyncJobResetDialogProps {
  /** Null while the dialog is closed. */
  jobName: SyncJobName | null
  isPending: boolean
  unavailable: boolean
  error: string | null
  onConfirm: () => void
  onClose: () => void
}

export function SyncJobResetDialog(props: SyncJobResetDialogProps) {
  const { jobName, isPending, unavailable, error, onConfirm, onClose } = props
  // It fades out with what it showed.
  const [shownJob, setShownJob] = useState(jobName)
  if (jobName !== null && jobName !== shownJob) setShownJob(jobName)
  return (
    <ConfirmationDialog
      open={jobName !== null}
      onOpenChange={(open) => !open && onClose()}
      title="Сбросить задачу"
      description={
        shownJob &&
        `Для задачи «${syncJobLabels[shownJob]}» будет сохранён запрос сброса. Работающий воркер начнёт её заново после завершения текущего запуска.`
      }
      confirmLabel="Сбросить"
      pendingLabel="Сброс..."
      isPending={isPending}
      confirmDisabled={unavailable}
      error={error}
      onConfirm={onConfirm}
    />
  )
}
