import type { ReactNode } from 'react'
import { PlayerSettingsControls } from '../controls/bar/player-settings-controls'
import { PlayerControlBar } from '../controls/player-control-bar'
import { clockStoppedAt } from '../media/playback-clock'
import { useRemoteStatus } from '../media/remote-playbacks'
import type { PlayerModel } from '../model/use-player-model'

interface EpisodePlayerControlsProps {
  player: PlayerModel
  /** The button that fills the screen. */
  children: ReactNode
}

export function EpisodePlayerControls({ player, children }: EpisodePlayerControlsProps) {
  const { catalog, interaction, skipLogic } = player
  const { sources, selectedQuality, currentSource, loadingSources } = catalog
  const media = mediaToShow(player)
  const isRemote = useRemoteStatus(player.elements.videoElement) !== null
  // A television chooses the quality of a stream itself.
  const offersQuality = !(isRemote && currentSource?.format === 'hls')
  const isHeld = media !== player.media
  return (
    <PlayerControlBar
      media={media}
      interaction={interaction}
      video={player.elements.videoElement}
      watchParty={player.party !== undefined}
      currentSourceExists={currentSource !== null && !isHeld && !media.videoError}
    >
      {children}
      <PlayerSettingsControls
        settings={{
          quality: offersQuality
            ? {
                value: selectedQuality,
                options: sources.map(({ quality }) => quality),
                onChange: catalog.setSelectedQuality,
              }
            : null,
          speed: player.playbackRate,
          onSpeedChange: player.setPlaybackRate,
          episode: { switches: skipLogic.settings, onChange: skipLogic.preferences.update },
          disabled: loadingSources || (sources.length === 0 && !isRemote),
          portalContainer: interaction.portalContainer,
        }}
        isFullscreen={interaction.isFullscreen}
        onToggleFullscreen={interaction.toggleFullscreen}
      />
    </PlayerControlBar>
  )
}

/** While another quality loads, the player stands where its last picture was taken. */
function mediaToShow({ media, qualityTransition: { frame } }: PlayerModel) {
  if (!frame) return media
  return { ...media, clock: clockStoppedAt(frame.time), duration: frame.duration }
}
