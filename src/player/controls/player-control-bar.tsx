import type { ReactNode } from 'react'
import { CastButton } from '../cast/cast-button'
import type { PlaybackClock } from '../media/playback-clock'
import { PlaybackToggle } from './bar/playback-toggle'
import { PlayerSeekBar } from './bar/player-seek-bar'
import { VolumeControl } from './bar/volume-control'

interface PlayerControlBarProps {
  video: HTMLVideoElement | null
  /** A watch room steers the video. */
  watchParty?: boolean
  /** What plays, and how it is changed. */
  media: {
    isPlaying: boolean
    clock: PlaybackClock
    duration: number
    volume: number
    muted: boolean
    handleSeek: (time: number) => void
    handleVolumeChange: (volume: number) => void
    toggleMute: () => void
  }
  interaction: {
    controlsVisible: boolean
    handleMouseActivity: () => void
    togglePlaybackWithVisual: () => void
  }
  currentSourceExists: boolean
  /** More buttons, at the right end. */
  children: ReactNode
}

export function PlayerControlBar(props: PlayerControlBarProps) {
  const { video, watchParty = false, media, interaction, currentSourceExists, children } = props
  const { isPlaying, clock, duration } = media
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: whatever is pressed in it keeps it in sight
    <div
      className="player-bar"
      data-keep-clear=""
      inert={!interaction.controlsVisible}
      onTouchStart={interaction.handleMouseActivity}
      onKeyDown={interaction.handleMouseActivity}
    >
      <PlayerSeekBar
        clock={clock}
        duration={duration}
        currentSourceExists={currentSourceExists}
        onSeek={media.handleSeek}
      />
      <div className="controls">
        <PlaybackToggle
          isPlaying={isPlaying}
          clock={clock}
          duration={duration}
          onTogglePlayback={interaction.togglePlaybackWithVisual}
        />
        <VolumeControl
          muted={media.muted}
          volume={media.volume}
          onToggleMute={media.toggleMute}
          onVolumeChange={media.handleVolumeChange}
        />
        <span className="space" />
        <CastButton video={video} watchParty={watchParty} disabled={!currentSourceExists} />
        {children}
      </div>
    </div>
  )
}
