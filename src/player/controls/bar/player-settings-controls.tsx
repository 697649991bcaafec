import { Maximize, Minimize } from 'lucide-react'
import { PlayerSettingsMenu, type PlayerSettingsMenuProps } from './player-settings-menu'

export function PlayerSettingsControls(props: PlayerSettingsMenuProps) {
  const { isFullscreen, toggleFullscreen } = props.player.interaction
  return (
    <>
      <PlayerSettingsMenu {...props} />
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label={isFullscreen ? 'Выйти из полноэкранного режима' : 'Полный экран'}
        onClick={toggleFullscreen}
      >
        {isFullscreen ? <Minimize className="icon" /> : <Maximize className="icon" />}
      </button>
    </>
  )
}
