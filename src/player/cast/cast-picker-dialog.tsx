/*
 * Renders the dialog that tells the viewer to choose a TV and lets them give up. It keeps no
 * state: the caller decides with `open` when it shows, and has to clear that flag in `onCancel`.
 */
import { Button } from '@/shared/ui/controls/button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'

interface CastPickerDialogProps {
  open: boolean
  onCancel: () => void
}

/** Shown behind the native device picker. */
export function CastPickerDialog({ open, onCancel }: CastPickerDialogProps) {
  // The cancel button and `onOpenChange` both lead to `onCancel`, while `preventDefault` stops a
  // press outside from dismissing the dialog.
  return (
    <Dialog open={open} onOpenChange={onCancel}>
      <DialogContent onPointerDownOutside={(event) => event.preventDefault()}>
        <DialogHeader>
          <DialogTitle>Просмотр на телевизоре</DialogTitle>
          <DialogDescription>
            Выберите телевизор в открывшемся окне приложения. Управление останется в этом плеере.
          </DialogDescription>
        </DialogHeader>
        <DialogFooter>
          <Button variant="secondary" onClick={onCancel}>
            Отмена
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
