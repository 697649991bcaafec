import { ShieldCheck } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import { BlockConfirmation } from './block-confirmation'
import { useBlockMutations } from './use-social-action'
import { useUserActionConfirm } from './use-user-action-confirm'

/** Stands where somebody is shown whom the viewer has blocked. */
export function UnblockButton({ username }: { username: string | null }) {
  const blocking = useBlockMutations(username)
  const confirm = useUserActionConfirm(username)
  if (username === null || !blocking.available) return null
  return (
    <>
      <Button
        variant="outline"
        size="sm"
        disabled={blocking.pending}
        onClick={() => confirm.setOpen(true)}
      >
        <ShieldCheck className="icon" />
        Разблокировать
      </Button>
      <BlockConfirmation username={username} isBlocked blocking={blocking} confirm={confirm} />
    </>
  )
}
