/*
 * Draws a button with an idle and a busy state. The caller owns the busy flag and does the work in
 * `onClick`.
 */
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import type { Icon } from '@/shared/ui/icons/icon'

const busyLabel = 'Готовим…'

interface ShareImageButtonProps {
  icon: Icon
  label: string
  busy: boolean
  onClick: () => void
}

export function ShareImageButton({
  icon: ButtonIcon,
  label,
  busy,
  onClick,
}: ShareImageButtonProps) {
  // Disabled while busy, so that a second click can't start the work again.
  return (
    <Button size="lg" disabled={busy} onClick={onClick} className="disabled:opacity-60">
      <ButtonIcon className="icon" />
      <StableWidthLabel alternatives={[label, busyLabel]}>
        {busy ? busyLabel : label}
      </StableWidthLabel>
    </Button>
  )
}
