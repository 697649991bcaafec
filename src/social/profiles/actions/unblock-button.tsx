import { ShieldCheck } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { BlockConfirmation } from './block-confirmation'

/** Stands where somebody is shown whom the viewer has blocked. */
export function UnblockButton({ username }: { username: string | null }) {
  const [isAsking, setAsking] = useState(false)
  if (username === null) return null
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setAsking(true)}>
        <ShieldCheck className="icon" />
        Разблокировать
      </Button>
      <BlockConfirmation username={username} isBlocked open={isAsking} onOpenChange={setAsking} />
    </>
  )
}
