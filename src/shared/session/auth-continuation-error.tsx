/*
 * Shows a full-page alert when signing in can't continue, with the text that `describeError` gives
 * for the error and a link home as the only action.
 */
import { LogIn } from 'lucide-react'
import { describeError } from '@/shared/api/errors/error-messages'
import {
  homeLink,
  StatusActions,
  StatusPanel,
  StatusScreen,
} from '@/shared/ui/feedback/status-screen'

export function AuthContinuationError({ error }: { error: unknown }) {
  return (
    <StatusScreen>
      <StatusPanel
        icon={LogIn}
        role="alert"
        title="Не удалось продолжить"
        description={describeError(error)}
        actions={<StatusActions primary={homeLink} />}
      />
    </StatusScreen>
  )
}
