import { CircleAlert } from 'lucide-react'
import { Button } from './button'

/** Stands in the place of a part that couldn't be loaded; the rest of the page lives on. */
export function RetryAlert({ message, onRetry }: { message: string; onRetry: () => void }) {
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{message}</p>
      <Button variant="secondary" size="sm" onClick={onRetry}>
        Повторить
      </Button>
    </div>
  )
}
