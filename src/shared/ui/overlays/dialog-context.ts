import type { Dialog as Toolkit } from 'radix-ui'
import { createContext, useContext } from 'react'

export interface DialogState {
  open: boolean
  setOpen: (open: boolean) => void
  modal: boolean
  onClosed: (() => void) | undefined
}

export const DialogContext = createContext<DialogState | null>(null)

export function useDialog(): DialogState {
  const dialog = useContext(DialogContext)
  if (!dialog) throw new Error('Dialog parts require a Dialog root')
  return dialog
}

/** The toolkit's parts, which come with the panel. */
export type DialogParts = Pick<typeof Toolkit, 'Title' | 'Description' | 'Close'>

export const DialogPartsContext = createContext<DialogParts | null>(null)

export function useDialogParts(): DialogParts {
  const parts = useContext(DialogPartsContext)
  if (!parts) throw new Error('The inner parts of a dialog require a DialogContent')
  return parts
}
