/*
 * Wraps a trigger, a titled header and arbitrary content into a dialog that manages its own open
 * state, so callers need no state for it.
 */
import type { ReactElement, ReactNode } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'

interface InfoDialogProps {
  title: string
  icon: Icon
  /**
   * Has to be a single element that accepts props and a ref, because asChild turns it into the
   * trigger instead of wrapping it in another button.
   */
  trigger: ReactElement
  children: ReactNode
}

/** A dialog with a fixed header and scrollable text. */
export function InfoDialog({ title, icon: TitleIcon, trigger, children }: InfoDialogProps) {
  // The second grid row has a minimum of 0, not its content height. Without that, long text would
  // stretch the row and be cut off by overflow-hidden instead of scrolling under the header.
  return (
    <Dialog>
      <DialogTrigger asChild>{trigger}</DialogTrigger>
      <DialogContent
        className="grid grid-rows-[auto_minmax(0,1fr)] overflow-hidden"
        aria-describedby={undefined}
      >
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2.5">
            <TitleIcon className="icon" />
            {title}
          </DialogTitle>
          <DialogClose />
        </DialogHeader>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it only while it has focus */}
        <section className="info-scroll" aria-label={title} tabIndex={0}>
          {children}
        </section>
      </DialogContent>
    </Dialog>
  )
}
