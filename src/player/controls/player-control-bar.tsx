/*
 * Lays out the seek bar above a row with playback, volume, casting and the caller's own buttons.
 * While the controls are hidden the bar is inert, so its buttons can be neither focused nor
 * clicked.
 */
import type { ReactNode } from 'react'
import { CastButton } from '../cast/cast-button'
import { PlaybackToggle } from './bar/playback-toggle'
import { PlayerSeekBar } from './bar/player-seek-bar'
import { VolumeControl } from './bar/volume-control'
import type { PlayerParts } from './player-parts'

interface PlayerControlBarProps {
  player: PlayerParts
  /** The watch room controls playback. */
  watchParty?: boolean
  /**
   * While this is false, the cast button is disabled; the other controls here don't depend on it.
   */
  currentSourceExists: boolean
  /** Additional buttons at the right end. */
  children: ReactNode
}

export function PlayerControlBar(props: PlayerControlBarProps) {
  const { player, watchParty = false, currentSourceExists, children } = props
  // Despite its name, the handler also receives touches, key presses and the end of a pointer
  // capture.
  const { controlsVisible, handleMouseActivity } = player.interaction
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: activity inside keeps the controls visible
    <div
      className="player-bar"
      data-keep-clear=""
      inert={!controlsVisible}
      onTouchStart={handleMouseActivity}
      onKeyDown={handleMouseActivity}
      onLostPointerCapture={handleMouseActivity}
    >
      <PlayerSeekBar player={player} />
      <div className="controls">
        <PlaybackToggle player={player} />
        <VolumeControl player={player} />
        <span className="space" />
        <CastButton
          video={player.elements.videoElement}
          watchParty={watchParty}
          disabled={!currentSourceExists}
        />
        {children}
      </div>
    </div>
  )
}
