import { useState } from 'react'

export interface OpenStateProps {
  /** The caller decides what is open when this is given; else the part itself does. */
  open?: boolean | undefined
  defaultOpen?: boolean | undefined
  /** Told of every wish to open or close. */
  onOpenChange?: ((open: boolean) => void) | undefined
}

export function useOpenState({ open, defaultOpen = false, onOpenChange }: OpenStateProps) {
  const [own, setOwn] = useState(defaultOpen)
  const setOpen = (next: boolean) => {
    if (open === undefined) setOwn(next)
    onOpenChange?.(next)
  }
  return [open ?? own, setOpen] as const
}
