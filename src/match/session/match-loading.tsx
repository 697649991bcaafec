import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'

/** Says what the session waits for, in the place of what will come. */
export function MatchLoading({ text, children }: { text: string; children?: ReactNode }) {
  return (
    <div className="match-wait" role="status">
      <LoaderCircle className="icon spin size-10 text-primary-text" />
      <p>{text}</p>
      {children}
    </div>
  )
}
