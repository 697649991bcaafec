import { CircleAlert } from 'lucide-react'
import { Button } from '../controls/button'

interface RetryAlertProps {
  message: string
  /** Absent where nothing can be done about it here. */
  onRetry?: (() => void) | undefined
  /** What the button says. */
  action?: string
  /** While it is being tried again. */
  disabled?: boolean | undefined
}

/** Stands in the place of a part that couldn't be loaded; the rest of the page lives on. */
export function RetryAlert(props: RetryAlertProps) {
  const { message, onRetry, action = 'Повторить', disabled } = props
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{message}</p>
      {onRetry && (
        <Button variant="secondary" size="sm" aria-disabled={disabled} onClick={() => onRetry()}>
          {action}
        </Button>
      )}
    </div>
  )
}
