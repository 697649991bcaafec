import type { Icon } from '../icons/icon'
import { PendingIcon } from '../icons/pending-icon'
import { Button, type ButtonProps } from './button'
import { StableWidthLabel } from './stable-width-label'

interface CommandButtonProps extends Omit<ButtonProps, 'children'> {
  icon?: Icon
  label: string
  /** What it says while the command runs. */
  pendingLabel: string
  pending: boolean
}

/** Begins a command. It keeps its width and the focus while that runs, for another try after a failure. */
export function LoadingButton(props: CommandButtonProps) {
  const { icon, label, pendingLabel, pending, ...button } = props
  return (
    <Button {...button} aria-disabled={pending || button['aria-disabled']}>
      {icon && <PendingIcon icon={icon} pending={pending} />}
      <StableWidthLabel alternatives={[label, pendingLabel]}>
        {pending ? pendingLabel : label}
      </StableWidthLabel>
    </Button>
  )
}
