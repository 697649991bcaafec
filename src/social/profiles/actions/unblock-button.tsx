/*
 * A button that opens the confirmation dialog for unblocking a user.
 */
import { ShieldCheck } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { BlockConfirmation } from './block-confirmation'

export function UnblockButton({ username }: { username: string | null }) {
  const [isOpen, setOpen] = useState(false)
  // Without a username there is nobody to address the command to. The check follows useState to
  // keep the hook order fixed.
  if (username === null) return null
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
        <ShieldCheck className="icon" />
        Разблокировать
      </Button>
      <BlockConfirmation username={username} isBlocked open={isOpen} onOpenChange={setOpen} />
    </>
  )
}
