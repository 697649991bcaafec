/*
 * Shows a spinning icon beside the caller's text in a status region, so screen readers learn of
 * the wait too.
 */
import { LoaderCircle } from 'lucide-react'

export function PickerSpinner({ children }: { children: string }) {
  return (
    <p role="status" className="hint flex items-center gap-2 p-2">
      <LoaderCircle className="icon icon-sm spin" />
      {children}
    </p>
  )
}
