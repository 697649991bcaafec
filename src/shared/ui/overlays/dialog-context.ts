/*
 * Two contexts connect the parts of a dialog: one carries the state of its root, the other the
 * Radix components that arrive with the panel. Both default to null, so a part used outside its
 * provider throws at once.
 */
import type { Dialog as Radix } from 'radix-ui'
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

/** Radix components that are lazily loaded with the panel. */
export type DialogParts = Pick<typeof Radix, 'Title' | 'Description' | 'Close'>

export const DialogPartsContext = createContext<DialogParts | null>(null)

export function useDialogParts(): DialogParts {
  const parts = useContext(DialogPartsContext)
  if (!parts) throw new Error('The inner parts of a dialog require a DialogContent')
  return parts
}
