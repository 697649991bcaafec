import { clsx } from 'clsx'
import { X } from 'lucide-react'
import { Slot, type Dialog as Toolkit } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { DialogContext, useDialog, useDialogParts } from './dialog-context'
import { usePauseDialogQueue } from './dialog-queue'
import { type OpenStateProps, useOpenState } from './use-open-state'

interface DialogProps extends OpenStateProps {
  children: ReactNode
  modal?: boolean | undefined
  /** Told once it has faded out: what exists only for one opening may go then. */
  onClosed?: (() => void) | undefined
}

/** A dialog; its panel loads after the page has mounted, like that of a dropdown menu. */
export function Dialog({ children, modal = true, onClosed, ...openState }: DialogProps) {
  const [open, setOpen] = useOpenState(openState)
  usePauseDialogQueue(open)
  return <DialogContext value={{ open, setOpen, modal, onClosed }}>{children}</DialogContext>
}

interface DialogTriggerProps extends ComponentProps<'button'> {
  asChild?: boolean | undefined
}

export function DialogTrigger({ asChild, ...props }: DialogTriggerProps) {
  const { open, setOpen } = useDialog()
  const Element = asChild ? Slot.Root : 'button'
  return (
    <Element
      type="button"
      aria-haspopup="dialog"
      aria-expanded={open}
      data-state={open ? 'open' : 'closed'}
      {...props}
      onClick={(event) => {
        props.onClick?.(event)
        // The second half of a double click leaves open what the first one has opened.
        if (!event.defaultPrevented) setOpen(!open || event.detail > 1)
      }}
    />
  )
}

const panel = onDemand(() => import('./dialog-panel'))

/** The panel takes the focus itself when it opens; no field is entered and nothing scrolls. */
export interface DialogContentProps
  extends Omit<ComponentProps<typeof Toolkit.Content>, 'onOpenAutoFocus'> {
  /** Where the dialog is put when neither at the end of the page nor in the element that fills the screen. */
  portalContainer?: Element | null | undefined
  overlayClassName?: string | undefined
  /** Stands beside the overlay, in the same place of the document. */
  portalChildren?: ReactNode
}

export function DialogContent(props: DialogContentProps) {
  const dialog = useDialog()
  const loaded = useOnDemand(panel, dialog.open, () => {
    dialog.setOpen(false)
    dialog.onClosed?.()
  })
  return loaded && <loaded.DialogPanel {...props} dialog={dialog} />
}

export function DialogHeader({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} className={clsx('dialog-head', className)} />
}

export function DialogTitle({ className, ...props }: ComponentProps<typeof Toolkit.Title>) {
  const { Title } = useDialogParts()
  return <Title {...props} className={clsx('type-title', className)} />
}

export function DialogDescription(props: ComponentProps<typeof Toolkit.Description>) {
  const { Description } = useDialogParts()
  return <Description {...props} />
}

export function DialogClose({ className, ...props }: ComponentProps<typeof Toolkit.Close>) {
  const { Close } = useDialogParts()
  return (
    <Close
      data-slot="dialog-close"
      {...props}
      className={clsx('btn btn-ghost btn-icon', className)}
    >
      <X className="icon" />
      <span className="sr-only">Закрыть</span>
    </Close>
  )
}

/** The confirming button comes last: at the right, and on phones on top. */
export function DialogFooter({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} data-keep-clear="" className={clsx('dialog-foot', className)} />
}
