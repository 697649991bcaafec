/*
 * Asks the viewer to confirm an operation, and stays in place while that runs. The parent owns the
 * state: it passes `open`, `isPending` and `error`, and hears of presses through `onOpenChange`
 * and `onConfirm`. Confirming doesn't close the dialog, so the parent closes it after a success or
 * passes an error to show inside.
 */
import type { ReactElement, ReactNode } from 'react'
import { Button } from './button'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from './dialog'
import { StableWidthLabel } from './stable-width-label'

interface ConfirmationDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: string
  /**
   * Without it `aria-describedby` is passed as undefined, so that the dialog doesn't refer to a
   * description that isn't rendered.
   */
  description?: ReactNode
  confirmLabel: string
  onConfirm: () => void
  /** While the confirmed operation runs, the dialog can't be closed. */
  isPending?: boolean | undefined
  pendingLabel?: string | undefined
  confirmDisabled?: boolean | undefined
  /** "destructive" for deletions and removals. */
  confirmVariant?: 'default' | 'destructive' | undefined
  error?: string | null | undefined
  /**
   * The element that opens the dialog. Without it the parent has to set `open` by itself.
   */
  trigger?: ReactElement | undefined
}

export function ConfirmationDialog(props: ConfirmationDialogProps) {
  const { onOpenChange, title, description, confirmLabel, error, trigger } = props
  const { isPending = false, pendingLabel = 'Подождите…', confirmDisabled = false } = props
  // Blocks confirming only. Cancelling and closing depend on `isPending` alone, so a viewer can
  // still leave while `confirmDisabled` holds.
  const isBlocked = isPending || confirmDisabled
  // Requests to close that don't come from the buttons below arrive here too, and are dropped
  // while the operation runs.
  return (
    <Dialog open={props.open} onOpenChange={(open) => !isPending && onOpenChange(open)}>
      {trigger && <DialogTrigger asChild>{trigger}</DialogTrigger>}
      <DialogContent {...(description ? {} : { 'aria-describedby': undefined })}>
        <DialogHeader>
          <DialogTitle>{title}</DialogTitle>
          <DialogClose disabled={isPending} />
          {description && <DialogDescription>{description}</DialogDescription>}
        </DialogHeader>
        {error && (
          <p role="alert" className="error">
            {error}
          </p>
        )}
        <DialogFooter>
          <Button variant="outline" disabled={isPending} onClick={() => onOpenChange(false)}>
            Отмена
          </Button>
          <Button
            variant={props.confirmVariant}
            // It keeps the focus, for another try after a failure.
            aria-disabled={isBlocked}
            onClick={() => !isBlocked && props.onConfirm()}
          >
            <StableWidthLabel alternatives={[confirmLabel, pendingLabel]}>
              {isPending ? pendingLabel : confirmLabel}
            </StableWidthLabel>
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
