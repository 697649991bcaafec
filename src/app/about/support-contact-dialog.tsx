/*
 * Opens the support contact in a dialog whose content is a separate module, loaded on demand.
 */
import { type ReactNode, useState } from 'react'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { Dialog, DialogContent, DialogTrigger } from '@/shared/ui/overlays/dialog'
import type { SupportContact } from './support-contact-panel'

const panel = onDemand(() => import('./support-contact-panel'))

interface SupportContactDialogProps {
  contact: SupportContact
  /** The content of the button that opens the dialog. */
  children: ReactNode
  className?: string | undefined
}

export function SupportContactDialog({ contact, children, className }: SupportContactDialogProps) {
  // Holds the wish to open. The dialog itself opens only when the panel is loaded as well.
  const [isOpen, setOpen] = useState(false)
  // Undefined until the panel can be drawn. The callback lets the hook take the wish to open back.
  const loaded = useOnDemand(panel, isOpen, () => setOpen(false))
  return (
    <Dialog open={isOpen && loaded !== undefined} onOpenChange={setOpen}>
      <DialogTrigger className={className}>{children}</DialogTrigger>
      <DialogContent>{loaded && <loaded.SupportContactPanel contact={contact} />}</DialogContent>
    </Dialog>
  )
}
