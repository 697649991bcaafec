import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import { type ReportAction, reportActionTexts } from './report-actions'

interface ReportActionDialogProps {
  action: ReportAction
  isPending: boolean
  unavailable: boolean
  error: string | null
  onConfirm: () => void
  onClose: () => void
}

export function ReportActionDialog(props: ReportActionDialogProps) {
  const { action, isPending, unavailable, error, onConfirm, onClose } = props
  const { title, description, buttonLabel, variant } = reportActionTexts[action.type]
  return (
    <ConfirmationDialog
      open
      onOpenChange={(open) => !open && onClose()}
      title={title}
      description={
        action.type === 'clear-reporter'
          ? `Заявитель: @${action.username}. ${description}`
          : description
      }
      confirmLabel={buttonLabel}
      confirmVariant={variant}
      pendingLabel="Выполняется..."
      isPending={isPending}
      confirmDisabled={unavailable}
      error={error}
      onConfirm={onConfirm}
    />
  )
}
