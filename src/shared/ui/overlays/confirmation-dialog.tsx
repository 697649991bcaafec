/*
 * Asks the viewer to confirm an action, with a cancel button and a confirm button that shows
 * progress. The caller owns all state: `open`, `isPending` and `error` come in as props, and
 * presses only go out through `onOpenChange` and `onConfirm`. While an action is pending, requests
 * to open or close are dropped.
 */
import type { ReactElement, ReactNode } from 'react'
import { Button } from '../controls/button'
import { LoadingButton } from '../controls/loading-button'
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

interface ConfirmationDialogProps {
  open: boolean
  /**
   * Gets false from the cancel button. The dialog stays open until the caller passes a new `open`.
   */
  onOpenChange: (open: boolean) => void
  onClosed?: (() => void) | undefined
  title: string
  /**
   * Without one, `aria-describedby` is explicitly set to undefined, which tells Radix that the
   * description is left out on purpose.
   */
  description?: ReactNode
  confirmLabel: string
  /**
   * Confirming doesn't close the dialog: the caller does that, for example once its request has
   * succeeded.
   */
  onConfirm: () => void
  /** Keeps the dialog from being closed. */
  isPending?: boolean | undefined
  pendingLabel?: string | undefined
  confirmDisabled?: boolean | undefined
  /** "destructive" for deletions and removals. */
  confirmVariant?: 'default' | 'destructive' | undefined
  /**
   * Announced through `role="alert"`. Null and an empty string show nothing.
   */
  error?: string | null | undefined
  trigger?: ReactElement | undefined
}

export function ConfirmationDialog(props: ConfirmationDialogProps) {
  const { onOpenChange, title, description, confirmLabel, error, trigger } = props
  const { isPending = false, pendingLabel = 'Подождите…', confirmDisabled } = props
  return (
    <Dialog
      open={props.open}
      onOpenChange={(open) => !isPending && onOpenChange(open)}
      onClosed={props.onClosed}
    >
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
          <LoadingButton
            variant={props.confirmVariant}
            label={confirmLabel}
            pendingLabel={pendingLabel}
            pending={isPending}
            aria-disabled={confirmDisabled}
            onClick={() => props.onConfirm()}
          />
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
