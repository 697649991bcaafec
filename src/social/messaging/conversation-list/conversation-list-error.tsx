/*
 * Shows a failed load as an alert with the text that `describeError` finds for it. Nothing is
 * loaded or kept here: the button only calls the caller's `onRetry`.
 */
import { CircleAlert } from 'lucide-react'
import { describeError } from '@/shared/api/errors/error-messages'
import { Button } from '@/shared/ui/controls/button'

/** Replaces a list of conversations or messages that couldn't be loaded. */
export function ConversationListError({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  return (
    <div role="alert" className="status m-auto">
      <CircleAlert className="icon" />
      <p>{describeError(error)}</p>
      <div className="status-actions">
        <Button variant="outline" onClick={onRetry}>
          Повторить
        </Button>
      </div>
    </div>
  )
}
