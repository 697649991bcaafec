import { useState } from 'react'
import { useLocation } from 'react-router'

/** Whether something is open. Every navigation closes it, one to the same address too; `layout` may as well. */
export function useOpenUntilNavigation(layout?: string) {
  const { key } = useLocation()
  const here = `${key} ${layout}`
  const [openAt, setOpenAt] = useState<string | null>(null)
  // Forgotten at once: coming back later must not open it again.
  if (openAt !== null && openAt !== here) setOpenAt(null)
  const setOpen = (open: boolean) => setOpenAt(open ? here : null)
  return [openAt === here, setOpen] as const
}
