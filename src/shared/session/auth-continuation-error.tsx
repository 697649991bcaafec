import { LogIn } from 'lucide-react'
import { describeError } from '@/shared/api/error-texts'
import { StatusActions, StatusPanel, StatusScreen, wayHome } from '@/shared/ui/status-screen'

export function AuthContinuationError({ error }: { error: unknown }) {
  return (
    <StatusScreen>
      <StatusPanel
        icon={LogIn}
        role="alert"
        title="Не удалось продолжить"
        description={describeError(error)}
        actions={<StatusActions primary={wayHome} />}
      />
    </StatusScreen>
  )
}
