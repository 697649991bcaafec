import { useAuthSession } from '@/shared/session/use-auth-session'
import { onDemand, useLoaded } from '@/shared/ui/on-demand/on-demand'
import type { ListStatusProps } from './list-status-popover'

/** Guests never see it, and every page with cards would bring it before it could be used. */
const popover = onDemand(() => import('./list-status-popover'))

/** Where a signed-in viewer puts a title into their library, and out of it. Others see nothing. */
export function ListStatusControl(props: ListStatusProps) {
  const isSignedIn = useAuthSession().status === 'authenticated'
  const loaded = useLoaded(popover, isSignedIn)
  return isSignedIn && loaded ? <loaded.ListStatusPopover {...props} /> : null
}
