import { CircleAlert } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import type { SelectionChoice } from '../episodes/selection-choice'

export const selectionChoiceTexts: Record<SelectionChoice, string> = {
  episode: 'Выберите серию в этой озвучке.',
  unavailable: 'В этой озвучке нет выбранной серии. Выберите доступную серию.',
  recording: 'У этой серии несколько записей. Выберите нужную.',
}

interface SelectionNoticeProps {
  reason: SelectionChoice | null
  /** Takes what the player shows. */
  onSelect: () => void
}

/** Nothing plays until the viewer has said what. */
export function SelectionNotice({ reason, onSelect }: SelectionNoticeProps) {
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{reason ? selectionChoiceTexts[reason] : 'Видео недоступно. Выберите другое.'}</p>
      <Button variant="outline" size="sm" onClick={onSelect}>
        Выбрать показанное видео
      </Button>
    </div>
  )
}
