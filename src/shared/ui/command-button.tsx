import { Button, type ButtonProps } from './button'
import { StableWidthLabel } from './stable-width-label'

interface CommandButtonProps extends Omit<ButtonProps, 'children'> {
  label: string
  /** What it says while the command runs. */
  pendingLabel: string
  pending: boolean
}

/** Begins a command. It keeps its width and the focus while that runs, for another try after a failure. */
export function CommandButton(props: CommandButtonProps) {
  const { label, pendingLabel, pending, ...button } = props
  return (
    <Button {...button} aria-disabled={pending || button['aria-disabled']}>
      <StableWidthLabel alternatives={[label, pendingLabel]}>
        {pending ? pendingLabel : label}
      </StableWidthLabel>
    </Button>
  )
}
