/*
 * Places the settings menu beside the fullscreen button, which needs only `player` from the same
 * props.
 */
import { FullscreenButton } from './fullscreen-button'
import { PlayerSettingsMenu, type PlayerSettingsMenuProps } from './player-settings-menu'

export function PlayerSettingsControls(props: PlayerSettingsMenuProps) {
  return (
    <>
      <PlayerSettingsMenu {...props} />
      <FullscreenButton player={props.player} />
    </>
  )
}
