/*
 * Holds the texts for an unfinished episode choice and the alert that shows them. The alert's
 * button accepts the video currently shown by calling selectCurrentSource.
 */
import type { SelectionChoice } from '@/player/episodes/remap-selection'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import type { PlayerModel } from '../use-player-model'

/**
 * Shared with the room's notice. The Record type makes a new SelectionChoice fail to compile until
 * it has a text.
 */
export const selectionChoiceTexts: Record<SelectionChoice, string> = {
  episode: 'Выберите серию в этой озвучке.',
  unavailable: 'В этой озвучке нет выбранной серии. Выберите доступную серию.',
  recording: 'У этой серии несколько записей. Выберите нужную.',
}

/** Asks the viewer to select an episode when none can be played. */
export function SelectionNotice({ catalog }: Pick<PlayerModel, 'catalog'>) {
  // Can be empty even when the selection is unavailable; the general message then applies.
  const { selectionChoice: reason } = catalog
  if (!catalog.selectionUnavailable) return null
  return (
    <RetryAlert
      message={reason ? selectionChoiceTexts[reason] : 'Видео недоступно. Выберите другое.'}
      action="Выбрать показанное видео"
      onRetry={catalog.selectCurrentSource}
    />
  )
}
