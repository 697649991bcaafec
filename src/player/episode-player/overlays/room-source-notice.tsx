/*
 * Tells the members of a room why nothing plays and lets them start the episode selected in their
 * own catalog. The button sends that episode to the room through sendSource and changes nothing
 * locally.
 */
import { sendSource } from '@/player/watch-room/room-commands'
import { Button } from '@/shared/ui/controls/button'
import type { PlayerModel } from '../use-player-model'
import { selectionChoiceTexts } from './selection-notice'

/**
 * Fallback texts by room status; a pending selectionChoice is more specific and takes precedence.
 */
const statusTexts = {
  unselected: 'Выберите видео для совместного просмотра.',
  unavailable: 'Видео недоступно. Выберите другое.',
}

/** Shown in a watch room without a playable video. */
export function RoomSourceNotice({ player }: { player: PlayerModel }) {
  const { party, provider } = player
  const { roomSourceStatus, selectionChoice, currentEpisode } = player.catalog
  if (!party || !roomSourceStatus) return null
  return (
    <div className="player-note">
      <p role="status">
        {selectionChoice ? selectionChoiceTexts[selectionChoice] : statusTexts[roomSourceStatus]}
      </p>
      {currentEpisode && (
        <Button
          onClick={() => {
            // The token goes out with the current provider, and playing is true so that the room
            // starts at once.
            const { source_token: sourceToken } = currentEpisode
            sendSource(party, { provider, sourceToken, playing: true })
          }}
        >
          Начать выбранное видео
        </Button>
      )}
    </div>
  )
}
