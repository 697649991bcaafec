import type { ReactNode } from 'react'
import { PlayerSettingsControls } from '../controls/bar/player-settings-controls'
import { PlayerControlBar } from '../controls/player-control-bar'
import { clockStoppedAt } from '../media/playback-clock'
import type { PlayerModel } from './use-player-model'

interface EpisodePlayerControlsProps {
  player: PlayerModel
  /** The button that fills the screen. */
  children: ReactNode
}

export function EpisodePlayerControls({ player, children }: EpisodePlayerControlsProps) {
  const { catalog, qualityTransition } = player
  const { currentSource, loadingSources, sources } = catalog
  const isRemote = player.media.remoteStatus !== null
  // Cast devices choose the quality of a stream themselves.
  const offersQuality = !(isRemote && currentSource?.format === 'hls')
  // While another quality loads, the controls show the time of the held frame.
  const held = qualityTransition.frame
  const media = held
    ? { ...player.media, clock: clockStoppedAt(held.time), duration: held.duration }
    : player.media
  return (
    <PlayerControlBar
      player={{ ...player, media }}
      watchParty={player.party !== undefined}
      currentSourceExists={currentSource !== null && !held && !media.videoError}
    >
      {children}
      <PlayerSettingsControls
        player={player}
        catalog={offersQuality ? catalog : undefined}
        skipLogic={player.skipLogic}
        disabled={loadingSources || (sources.length === 0 && !isRemote)}
      />
    </PlayerControlBar>
  )
}
