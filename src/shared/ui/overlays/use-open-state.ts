/*
 * Keeps an open flag that is either held here or controlled through `open`; when controlled, the
 * setter only reports the wish, and the parent has to pass the new value.
 */
import { useState } from 'react'

export interface OpenStateProps {
  /** Makes the component controlled. */
  open?: boolean | undefined
  defaultOpen?: boolean | undefined
  onOpenChange?: ((open: boolean) => void) | undefined
}

export function useOpenState({ open, defaultOpen = false, onOpenChange }: OpenStateProps) {
  const [uncontrolled, setUncontrolled] = useState(defaultOpen)
  const setOpen = (next: boolean) => {
    if (open === undefined) setUncontrolled(next)
    onOpenChange?.(next)
  }
  return [open ?? uncontrolled, setOpen] as const
}
