import { CircleAlert } from 'lucide-react'
import { Button } from './button'

interface RetryAlertProps {
  message: string
  onRetry: () => void
  /** While it is being tried again. */
  disabled?: boolean | undefined
}

/** Stands in the place of a part that couldn't be loaded; the rest of the page lives on. */
export function RetryAlert({ message, onRetry, disabled }: RetryAlertProps) {
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{message}</p>
      <Button variant="secondary" size="sm" aria-disabled={disabled} onClick={() => onRetry()}>
        Повторить
      </Button>
    </div>
  )
}
