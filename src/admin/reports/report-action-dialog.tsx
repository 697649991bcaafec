import type { ButtonVariant } from '@/shared/ui/button'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import type { ReportAction } from './report-actions'

interface ReportActionText {
  title: string
  description: string
  buttonLabel: string
  variant: Extract<ButtonVariant, 'default' | 'destructive'>
}

const reportActionTexts: Record<ReportAction['type'], ReportActionText> = {
  'clear-all': {
    title: 'Удалить все жалобы?',
    description: 'Все жалобы будут безвозвратно удалены. Сами сообщения останутся.',
    buttonLabel: 'Удалить',
    variant: 'default',
  },
  'clear-report': {
    title: 'Отклонить эту жалобу?',
    description: 'Будет удалена только выбранная жалоба. Сообщение и остальные жалобы останутся.',
    buttonLabel: 'Отклонить',
    variant: 'default',
  },
  'clear-reporter': {
    title: 'Отклонить все жалобы от заявителя?',
    description: 'Все жалобы выбранного пользователя будут удалены. Сообщения останутся.',
    buttonLabel: 'Удалить',
    variant: 'default',
  },
  'delete-message': {
    title: 'Удалить сообщение?',
    description: 'Сообщение будет безвозвратно удалено. Связанные жалобы тоже удалятся.',
    buttonLabel: 'Удалить',
    variant: 'destructive',
  },
}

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
