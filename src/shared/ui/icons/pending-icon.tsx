import { LoaderCircle } from 'lucide-react'
import type { Icon } from './icon'

/** Shows a spinner in place of the icon while a request runs. */
export function PendingIcon({ icon: Idle, pending }: { icon: Icon; pending: boolean }) {
  return pending ? <LoaderCircle className="icon spin" /> : <Idle className="icon" />
}
