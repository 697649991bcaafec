import { Heart } from 'lucide-react'
import { useId } from 'react'
import { PendingIcon } from '@/shared/ui/pending-icon'
import { formatPositiveCount } from '@/shared/ui/social-formats'

interface LikeButtonProps {
  liked: boolean
  count: number
  disabled: boolean
  /** It keeps the focus then. */
  isPending: boolean
  onClick: () => void
}

export function LikeButton(props: LikeButtonProps) {
  const { liked, count, disabled, isPending, onClick } = props
  const countId = useId()
  return (
    <button
      type="button"
      aria-label="Нравится"
      aria-describedby={countId}
      aria-pressed={liked}
      disabled={disabled}
      aria-disabled={isPending}
      aria-busy={isPending}
      onClick={onClick}
    >
      <PendingIcon icon={Heart} pending={isPending} />
      {formatPositiveCount(count)}
      <span id={countId} className="sr-only">
        Количество отметок: {count}
      </span>
    </button>
  )
}
