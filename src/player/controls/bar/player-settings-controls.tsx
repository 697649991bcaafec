import { Maximize, Minimize } from 'lucide-react'
import { type PlayerMenuSettings, PlayerSettingsMenu } from './player-settings-menu'

interface PlayerSettingsControlsProps {
  settings: PlayerMenuSettings
  isFullscreen: boolean
  onToggleFullscreen: () => void
}

export function PlayerSettingsControls(props: PlayerSettingsControlsProps) {
  const { settings, isFullscreen, onToggleFullscreen } = props
  return (
    <>
      <PlayerSettingsMenu settings={settings} />
      <button
        type="button"
        className="btn btn-icon on-media"
        aria-label={isFullscreen ? 'Выйти из полноэкранного режима' : 'Полный экран'}
        onClick={onToggleFullscreen}
      >
        {isFullscreen ? <Minimize className="icon" /> : <Maximize className="icon" />}
      </button>
    </>
  )
}
