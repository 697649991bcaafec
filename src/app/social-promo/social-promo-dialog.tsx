/*
 * Joins the timing in `useSocialPromo` to content that is imported on demand.
 */
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { Dialog, DialogContent } from '@/shared/ui/overlays/dialog'
import { useSocialPromo } from './use-social-promo'

const invitation = onDemand(() => import('./channel-invitation'))

/** Invites viewers to the site's Telegram channels from time to time. */
export function SocialPromoDialog() {
  const { isOpen, close } = useSocialPromo()
  const loaded = useOnDemand(invitation, isOpen, close)
  // Stays closed until the content has loaded, so no empty dialog appears. Only requests to close
  // are passed on; opening is up to the hook.
  return (
    <Dialog open={isOpen && loaded !== undefined} onOpenChange={(open) => open || close()}>
      <DialogContent className="relative max-w-md p-0">
        {loaded && <loaded.ChannelInvitation close={close} />}
      </DialogContent>
    </Dialog>
  )
}
