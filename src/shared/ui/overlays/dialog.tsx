import { clsx } from 'clsx'
import { X } from 'lucide-react'
import { type Dialog as Radix, Slot } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { useIgnoreSecondClick } from '../hooks/use-ignore-second-click'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { DialogContext, useDialog, useDialogParts } from './dialog-context'
import { usePauseDialogQueue } from './dialog-queue'
import { type OpenStateProps, useOpenState } from './use-open-state'

interface DialogProps extends OpenStateProps {
  children: ReactNode
  modal?: boolean | undefined
  /** Called after the closing animation. */
  onClosed?: (() => void) | undefined
}

/** The panel is lazily loaded after the page has mounted. */
export function Dialog({ children, modal = true, onClosed, ...openState }: DialogProps) {
  const [open, setOpen] = useOpenState(openState)
  usePauseDialogQueue(open)
  useIgnoreSecondClick(open)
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
        if (!event.defaultPrevented) setOpen(!open)
      }}
    />
  )
}

const panel = onDemand(() => import('./dialog-panel'))

/** On opening, the focus moves to the panel itself: no field is focused and nothing scrolls. */
export interface DialogContentProps
  extends Omit<ComponentProps<typeof Radix.Content>, 'onOpenAutoFocus'> {
  /** By default the fullscreen element, or the end of the page. */
  portalContainer?: Element | null | undefined
  overlayClassName?: string | undefined
  /** Rendered beside the overlay, in the same portal. */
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

export function DialogTitle({ className, ...props }: ComponentProps<typeof Radix.Title>) {
  const { Title } = useDialogParts()
  return <Title {...props} className={clsx('type-title', className)} />
}

export function DialogDescription(props: ComponentProps<typeof Radix.Description>) {
  const { Description } = useDialogParts()
  return <Description {...props} />
}

export function DialogClose({ className, ...props }: ComponentProps<typeof Radix.Close>) {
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

/** The confirm button comes last: it is on the right, and on top on phones. */
export function DialogFooter({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} data-keep-clear="" className={clsx('dialog-foot', className)} />
}
