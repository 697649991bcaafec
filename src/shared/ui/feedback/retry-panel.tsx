import { CircleAlert, RotateCw } from 'lucide-react'
import type { Icon } from '../icons/icon'
import {
  type StatusAction,
  StatusActions,
  StatusPanel,
  type StatusPanelProps,
} from './status-screen'

interface RetryPanelProps extends Pick<StatusPanelProps, 'title' | 'description' | 'headingLevel'> {
  icon?: Icon
  onRetry: () => void
  /** The label of the button. */
  action?: string
  variant?: 'outline'
  disabled?: boolean
  secondaryAction?: StatusAction
}

/** Replaces a whole page, or its main content, that couldn't be loaded. `RetryAlert` is for smaller parts. */
export function RetryPanel(props: RetryPanelProps) {
  const { onRetry, action = 'Повторить', variant, disabled, secondaryAction, ...panel } = props
  return (
    <StatusPanel
      icon={CircleAlert}
      {...panel}
      role="alert"
      actions={
        <StatusActions
          primary={{
            kind: 'button',
            label: action,
            icon: RotateCw,
            variant,
            disabled,
            onClick: onRetry,
          }}
          secondary={secondaryAction}
        />
      }
    />
  )
}
