import { useAuthSession } from '@/shared/session/use-auth-session'
import { onDemand, useLoaded } from '@/shared/ui/on-demand/on-demand'
import type { ListStatusProps } from './list-status-popover'

/** Lazy, because guests never see it and every page with cards would load it. */
const popover = onDemand(() => import('./list-status-popover'))

/** Adds a title to the viewer's library, or removes it. Hidden for guests. */
export function ListStatusControl(props: ListStatusProps) {
  const isSignedIn = useAuthSession().status === 'authenticated'
  const loaded = useLoaded(popover, isSignedIn)
  return isSignedIn && loaded ? <loaded.ListStatusPopover {...props} /> : null
}
