import { LoaderCircle } from 'lucide-react'
import type { Icon } from './icon'

/** The icon of a command or a search; while that runs, a spinner in its place. */
export function PendingIcon({ icon: Idle, pending }: { icon: Icon; pending: boolean }) {
  return pending ? <LoaderCircle className="icon spin" /> : <Idle className="icon" />
}
