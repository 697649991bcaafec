/*
 * Renders a button that swaps its label while `pending` is true. It sets `aria-disabled` instead
 * of `disabled`, and Button then cancels clicks, so a second press starts nothing. A caller's own
 * `aria-disabled` still counts when nothing is pending.
 */
import type { Icon } from '../icons/icon'
import { PendingIcon } from '../icons/pending-icon'
import { Button, type ButtonProps } from './button'
import { StableWidthLabel } from './stable-width-label'

interface LoadingButtonProps extends Omit<ButtonProps, 'children'> {
  icon?: Icon
  label: string
  pendingLabel: string
  pending: boolean
}

/** Keeps its width and the focus while the request runs. */
export function LoadingButton(props: LoadingButtonProps) {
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
