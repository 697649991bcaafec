/*
 * Shows a spinner and a text in a status region, with optional extra content from the caller
 * below.
 */
import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'

export function MatchLoading({ text, children }: { text: string; children?: ReactNode }) {
  return (
    <div className="match-wait" role="status">
      <LoaderCircle className="icon spin size-10 text-primary-text" />
      <p>{text}</p>
      {children}
    </div>
  )
}
