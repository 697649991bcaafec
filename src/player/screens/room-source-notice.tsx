/*
 * Tells the room's viewers why there is no picture and, when the model provides `onStartForRoom`,
 * lets them start the chosen video for the room.
 */
import { Button } from '@/shared/ui/button'
import type { PlayerModel } from '../model/use-player-model'
import { selectionChoiceTexts } from './selection-notice'

const statusTexts = {
  unselected: 'Выберите видео для совместного просмотра.',
  unavailable: 'Видео недоступно. Выберите другое.',
}

/** Lies over the picture while the room has nothing to show there. */
export function RoomSourceNotice({ player }: { player: PlayerModel }) {
  const { roomSourceStatus, selectionChoice } = player.state.catalog
  const { onStartForRoom } = player.actions
  // The status alone decides whether the notice shows; a `selectionChoice` only replaces its text
  // with a more exact one.
  if (!roomSourceStatus) return null
  return (
    <div className="player-note">
      <p role="status">
        {selectionChoice ? selectionChoiceTexts[selectionChoice] : statusTexts[roomSourceStatus]}
      </p>
      {onStartForRoom && <Button onClick={onStartForRoom}>Начать выбранное видео</Button>}
    </div>
  )
}
