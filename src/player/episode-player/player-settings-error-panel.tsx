/*
 * Stands in for the player when saving its settings has failed: an alert with two buttons, each of
 * which calls a callback from the props, so the panel keeps no state and decides nothing about
 * what happens next.
 */
import { Button } from '@/shared/ui/controls/button'
import { PlayerPlaceholder } from './player-placeholder'

interface PlayerSettingsErrorPanelProps {
  retry: () => void
  continueWithoutStorage: () => void
}

export function PlayerSettingsErrorPanel(props: PlayerSettingsErrorPanelProps) {
  return (
    <PlayerPlaceholder>
      <div className="player-note">
        <p role="alert">Не удалось сохранить настройки. Попробуйте ещё раз.</p>
        <div className="player-actions">
          <Button size="sm" variant="outline" onClick={props.retry}>
            Повторить
          </Button>
          <Button size="sm" variant="outline" onClick={props.continueWithoutStorage}>
            Смотреть без сохранения настроек
          </Button>
        </div>
      </div>
    </PlayerPlaceholder>
  )
}
