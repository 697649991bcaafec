/*
 * Connects the player model to the control bar and its settings menu. Playback values normally
 * come straight from the media state, but during a quality change they come from the frame held by
 * the transition, so the bar doesn't jump while the new source loads. Playback on a television
 * changes which settings are offered and when they are disabled.
 */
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
  const { state, actions, qualityTransition } = player
  const { refs, layout, media, catalog } = state
  const { currentSource, loadingSources } = media
  const { qualities } = catalog
  // Being remote has two effects: an HLS source loses its quality menu, and an empty quality list
  // no longer disables the settings. Loading sources disable them in either case.
  const isRemote = useRemoteStatus(refs.videoElement) !== null
  // A television chooses the quality of a stream itself.
  const offersQuality = !(isRemote && currentSource?.format === 'hls')
  // While another quality loads, the player stands where its last picture was taken.
  const held = qualityTransition.frame
  // Play state, clock and duration must switch to `held` together, or the bar would mix the old
  // position with the new video's length. With a frame held at 90 s the clock stands at 90. Volume
  // and mute stay live, and `currentSourceExists` is false until the frame is gone.
  return (
    <PlayerControlBar
      media={{
        isPlaying: held ? held.playing : layout.isPlaying,
        clock: held ? clockStoppedAt(held.time) : media.clock,
        duration: held ? held.duration : media.duration,
        volume: media.volume,
        muted: media.muted,
        handleSeek: actions.handleSeek,
        handleVolumeChange: actions.onVolumeChange,
        toggleMute: actions.onToggleMute,
      }}
      interaction={{
        controlsVisible: layout.controlsVisible,
        handleMouseActivity: actions.handleMouseActivity,
        togglePlaybackWithVisual: actions.onTogglePlayback,
      }}
      video={refs.videoElement}
      watchParty={refs.watchParty}
      currentSourceExists={currentSource !== null && !held && !media.videoError}
    >
      {children}
      <PlayerSettingsControls
        settings={{
          quality: offersQuality
            ? {
                value: catalog.selectedQuality,
                options: qualities,
                onChange: actions.onQualityChange,
              }
            : null,
          speed: catalog.playbackRate,
          onSpeedChange: actions.onPlaybackRateChange,
          episode: { switches: catalog.settings, onChange: actions.onSettingChange },
          disabled: loadingSources || (qualities.length === 0 && !isRemote),
          portalContainer: refs.portalContainer,
        }}
        isFullscreen={layout.isFullscreen}
        onToggleFullscreen={actions.onToggleFullscreen}
      />
    </PlayerControlBar>
  )
}
