/*
 * Renders a button that takes both the fullscreen state and its toggle from the player's
 * interaction part. The label and the icon follow that state.
 */
import { Maximize, Minimize } from 'lucide-react'
import type { PlayerSettingsMenuProps } from './player-settings-menu'

export function FullscreenButton({ player }: Pick<PlayerSettingsMenuProps, 'player'>) {
  const { isFullscreen, toggleFullscreen } = player.interaction
  return (
    <button
      type="button"
      className="btn btn-icon on-media"
      aria-label={isFullscreen ? 'Выйти из полноэкранного режима' : 'Полный экран'}
      onClick={toggleFullscreen}
    >
      {isFullscreen ? <Minimize className="icon" /> : <Maximize className="icon" />}
    </button>
  )
}
