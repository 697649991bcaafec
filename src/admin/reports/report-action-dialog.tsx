/*
 * Asks for confirmation of one moderation action and runs it. The action supplies both the wording
 * and the request, so the dialog knows nothing about particular actions. A failure is shown inside
 * the dialog.
 */
import { useState } from 'react'
import { adminKeys, messageKeys } from '@/shared/api/queries/query-keys'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import { toast } from '@/shared/ui/toasts/toast'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'
import type { ReportAction } from './report-actions'

interface ReportActionDialogProps {
  action: ReportAction
  /** The list is loading, or has failed to load. */
  unavailable: boolean
  onClose: () => void
}

export function ReportActionDialog({ action, unavailable, onClose }: ReportActionDialogProps) {
  // `question` keeps the title, description and button settings, which are spread onto the
  // confirmation dialog.
  const { id, send, outcome, ...question } = action
  const [isOpen, setOpen] = useState(true)
  const { viewer } = useAdminAccess()
  // The affected keys: everything this administrator has loaded, and the chat messages, since an
  // action may delete one.
  const changed = [adminKeys.viewer(viewer), messageKeys.all]
  const { errorText, run, pending } = useAdminMutation(['reports', id], changed)
  // Starts the closing only; `onClose` follows from `onClosed`.
  const finish = () => {
    toast.success(outcome)
    setOpen(false)
  }
  return (
    <ConfirmationDialog
      {...question}
      open={isOpen}
      onOpenChange={setOpen}
      onClosed={onClose}
      pendingLabel="Выполняется..."
      isPending={pending}
      confirmDisabled={unavailable}
      error={errorText}
      onConfirm={() => void run(send, finish)}
    />
  )
}
