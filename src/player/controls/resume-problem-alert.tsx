/*
 * Renders an alert that asks the viewer to pick a time or start over; the button calls
 * `onRestart`, and the rest is up to the caller.
 */
import { Button } from '@/shared/ui/controls/button'

/** Shown when the saved position can't be reached. */
export function ResumeProblemAlert({ onRestart }: { onRestart: () => void }) {
  return (
    <div
      role="alert"
      className="grid max-w-[28rem] justify-items-center gap-2 text-center sm:gap-4"
    >
      <p>Не удалось продолжить просмотр. Выберите время на шкале или начните сначала.</p>
      <Button variant="outline" onClick={onRestart}>
        Начать сначала
      </Button>
    </div>
  )
}
