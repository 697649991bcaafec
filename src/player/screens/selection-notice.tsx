import { CircleAlert } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import type { SelectionChoice } from '../episodes/selection-choice'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'

export const selectionChoiceTexts: Record<SelectionChoice, string> = {
  episode: 'Выберите серию в этой озвучке.',
  unavailable: 'В этой озвучке нет выбранной серии. Выберите доступную серию.',
  recording: 'У этой серии несколько записей. Выберите нужную.',
}

interface SelectionNoticeProps {
  catalog: PlayerCatalogModel
}

/** Nothing plays until the viewer has said what. */
export function SelectionNotice({ catalog }: SelectionNoticeProps) {
  const { selectionUnavailable, selectionChoice: reason, selectCurrentSource } = catalog
  if (!selectionUnavailable) return null
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{reason ? selectionChoiceTexts[reason] : 'Видео недоступно. Выберите другое.'}</p>
      <Button variant="outline" size="sm" onClick={selectCurrentSource}>
        Выбрать показанное видео
      </Button>
    </div>
  )
}
