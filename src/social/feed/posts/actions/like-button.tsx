import { Heart } from 'lucide-react'
import { useId, useState } from 'react'
import { formatPositiveCount } from '@/shared/ui/text/format-number'

interface LikeButtonProps {
  liked: boolean
  count: number
  disabled: boolean
  /** Keeps the button focusable, unlike `disabled`. */
  isPending: boolean
  onChange: (liked: boolean) => void
}

/** The like is an optimistic update: it is shown at once and rolled back if the server rejects it. */
export function LikeButton(props: LikeButtonProps) {
  const { disabled, isPending, onChange } = props
  /** The optimistic value while a request is running. */
  const [optimisticLiked, setOptimisticLiked] = useState(props.liked)
  const liked = isPending ? optimisticLiked : props.liked
  const count = props.count + Number(liked) - Number(props.liked)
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
      onClick={(event) => {
        // A double click must not undo the like.
        if (isPending && event.detail > 1) return
        setOptimisticLiked(!liked)
        onChange(!liked)
      }}
    >
      <Heart className="icon" />
      {formatPositiveCount(count)}
      <span id={countId} className="sr-only">
        Количество отметок: {count}
      </span>
    </button>
  )
}
