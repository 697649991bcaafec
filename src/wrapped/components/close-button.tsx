/*
 * A close button that shows only an icon, so it carries a fixed label for screen readers. Callers
 * choose its look and action.
 */
import { X } from 'lucide-react'
import { Button, type ButtonVariant } from '@/shared/ui/controls/button'

interface CloseButtonProps {
  variant: ButtonVariant
  className?: string
  onClick: () => void
}

export function CloseButton({ variant, className, onClick }: CloseButtonProps) {
  return (
    <Button
      variant={variant}
      size="icon"
      aria-label="Закрыть"
      className={className}
      onClick={onClick}
    >
      <X className="icon" />
    </Button>
  )
}
