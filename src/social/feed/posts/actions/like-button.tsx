import { Heart } from 'lucide-react'
import { useId, useState } from 'react'
import { formatPositiveCount } from '@/shared/ui/text/format-number'

interface LikeButtonProps {
  liked: boolean
  count: number
  disabled: boolean
  /** It keeps the focus then. */
  isPending: boolean
  onChange: (liked: boolean) => void
}

/** The heart answers at once, and goes back if the server refuses. */
export function LikeButton(props: LikeButtonProps) {
  const { disabled, isPending, onChange } = props
  /** Shown while the server has yet to agree. */
  const [wanted, setWanted] = useState(props.liked)
  const liked = isPending ? wanted : props.liked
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
        // The second half of a double click takes nothing back.
        if (isPending && event.detail > 1) return
        setWanted(!liked)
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
