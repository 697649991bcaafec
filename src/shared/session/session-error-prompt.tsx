/*
 * Shows a failed session check as a dialog over the page or as an inline alert, both with the same
 * retry. The alert serves public paths, and takes over when the dialog reports a close, because
 * Escape and outside clicks are cancelled. A click is only passed to `onRetry`, so the prompt
 * stays until its parent stops rendering it.
 */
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

const preventClose = (event: Event) => event.preventDefault()

/** Blocks the page after a failed session check. Public information stays readable. */
export function SessionErrorPrompt({ onRetry }: { onRetry: () => void }) {
  const { pathname } = useLocation()
  // Never set back to false, so the alert stays until the prompt unmounts, even if the path
  // changes.
  const [isDialogMissing, setDialogMissing] = useState(false)
  // Keep hooks above this early return: the path can change between renders, and React needs the
  // same hooks each time.
  if (isPublicInfoPath(pathname) || isDialogMissing) {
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
    // The dialog only closes when its lazily loaded code fails to load.
    <Dialog open onOpenChange={() => setDialogMissing(true)}>
      <DialogContent
        data-way-back="free"
        onEscapeKeyDown={preventClose}
        onInteractOutside={preventClose}
      >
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
