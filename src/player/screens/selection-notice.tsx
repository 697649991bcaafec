/*
 * Holds the texts for a selection that needs the viewer's decision, and the alert that shows them
 * with a button to accept the video on display.
 */
import { CircleAlert } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import type { SelectionChoice } from '../episodes/selection-choice'
import type { PlayerModel } from '../model/use-player-model'

/**
 * The `Record` type makes a new `SelectionChoice` fail to compile until it has a text here.
 */
export const selectionChoiceTexts: Record<SelectionChoice, string> = {
  episode: 'Выберите серию в этой озвучке.',
  unavailable: 'В этой озвучке нет выбранной серии. Выберите доступную серию.',
  recording: 'У этой серии несколько записей. Выберите нужную.',
}

/** Nothing plays until the viewer has said what. */
export function SelectionNotice({ player }: { player: PlayerModel }) {
  const { selectionUnavailable, selectionChoice: reason } = player.state.catalog
  // A reason alone shows nothing; without a reason the alert falls back to a general text.
  if (!selectionUnavailable) return null
  return (
    <div className="retry" role="alert">
      <CircleAlert className="icon" />
      <p>{reason ? selectionChoiceTexts[reason] : 'Видео недоступно. Выберите другое.'}</p>
      <Button variant="outline" size="sm" onClick={player.actions.onSelectCurrentSource}>
        Выбрать показанное видео
      </Button>
    </div>
  )
}
