/*
 * Asks the viewer how to go on when the theme could not be read or stored, and passes the answer
 * to the callbacks of its parent. It holds no state: it is open for as long as it is rendered, so
 * each callback has to lead the parent out of its error state for the dialog to go away.
 */
import { Button } from '../controls/button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../overlays/dialog'

interface ThemeSaveFailureDialogProps {
  onRetry: () => void
  /**
   * Removes the stored value. This is the way out when that value is invalid, since reading it
   * again would fail again.
   */
  onReset: () => void
  onContinue: () => void
}

const preventClose = (event: Event) => event.preventDefault()

/** Only its buttons close it. */
export function ThemeSaveFailureDialog(props: ThemeSaveFailureDialogProps) {
  const { onRetry, onReset, onContinue } = props
  return (
    // `onOpenChange` is only called if the panel of the dialog could not be loaded.
    <Dialog open onOpenChange={onContinue}>
      <DialogContent onEscapeKeyDown={preventClose} onInteractOutside={preventClose}>
        <DialogHeader>
          <DialogTitle>Настройка темы недоступна</DialogTitle>
          <DialogDescription>
            Не удалось сохранить тему. Можно повторить попытку, сбросить настройку или продолжить
            без сохранения.
          </DialogDescription>
        </DialogHeader>
        <DialogFooter className="grid justify-normal">
          <Button onClick={onRetry}>Повторить</Button>
          <Button variant="outline" onClick={onReset}>
            Сбросить настройку темы
          </Button>
          <Button variant="ghost" onClick={onContinue}>
            Продолжить без сохранения
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
