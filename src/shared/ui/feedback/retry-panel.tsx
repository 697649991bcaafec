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
  /** What the button says. */
  action?: string
  variant?: 'outline'
  /** While it is being tried again. */
  disabled?: boolean
  /** Where else the viewer may go. */
  secondaryAction?: StatusAction
}

/** Stands in the place of a whole page, or of all that it is for, that couldn't be loaded. */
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
