import { CircleAlert } from 'lucide-react'
import { Button } from '../controls/button'

interface RetryAlertProps {
  message: string
  onRetry?: (() => void) | undefined
  /** The label of the button. */
  action?: string
  disabled?: boolean | undefined
}

/** Replaces a part of a page that couldn't be loaded. `RetryPanel` is for whole pages. */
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
