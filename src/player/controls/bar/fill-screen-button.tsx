/*
 * Renders a toggle whose state belongs to the caller: `filled` drives `aria-pressed` and the
 * tooltip, while the accessible name stays the same in both states.
 */
import { Expand } from 'lucide-react'

interface FillScreenButtonProps {
  filled: boolean
  onToggle: () => void
}

export function FillScreenButton({ filled, onToggle }: FillScreenButtonProps) {
  return (
    <button
      type="button"
      className="btn btn-icon on-media"
      aria-label="Заполнить экран"
      aria-pressed={filled}
      title={filled ? 'Показать видео целиком' : 'Заполнить экран с обрезкой краёв видео'}
      onClick={onToggle}
    >
      <Expand className="icon" />
    </button>
  )
}
