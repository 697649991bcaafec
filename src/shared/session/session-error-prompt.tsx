import { useState } from 'react'
import { useLocation } from 'react-router'
import { Button } from '@/shared/ui/controls/button'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { isPublicInfoPath } from '@/shared/urls/public-info-path'

const stay = (event: Event) => event.preventDefault()

/** Covers the page while it can't be found out who the viewer is; public texts stay readable. */
export function SessionErrorPrompt({ onRetry }: { onRetry: () => void }) {
  const { pathname } = useLocation()
  const [dialogIsMissing, setDialogIsMissing] = useState(false)
  if (isPublicInfoPath(pathname) || dialogIsMissing) {
    return (
      <div className="page py-4">
        <RetryAlert
          message="Не удалось проверить вход."
          action="Повторить проверку"
          onRetry={onRetry}
        />
      </div>
    )
  }
  return (
    // It closes only when its code can't be loaded, as without a network.
    <Dialog open onOpenChange={() => setDialogIsMissing(true)}>
      <DialogContent data-way-back="free" onEscapeKeyDown={stay} onInteractOutside={stay}>
        <DialogHeader>
          <DialogTitle>Не удалось войти</DialogTitle>
          <DialogDescription>
            Проверка входа завершилась ошибкой. Повторите её, чтобы продолжить.
          </DialogDescription>
        </DialogHeader>
        <DialogFooter>
          <Button onClick={onRetry}>Повторить проверку</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
