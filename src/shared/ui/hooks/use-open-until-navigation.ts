import { useState } from 'react'
import { useLocation } from 'react-router'

/** The open state of an overlay that every navigation closes, even to the same URL, and every change of `layout`. */
export function useOpenUntilNavigation(layout?: string) {
  const { key } = useLocation()
  const current = `${key} ${layout}`
  const [openAt, setOpenAt] = useState<string | null>(null)
  // Reset at once: back navigation must not reopen it.
  if (openAt !== null && openAt !== current) setOpenAt(null)
  const setOpen = (open: boolean) => setOpenAt(open ? current : null)
  return [openAt === current, setOpen] as const
}
