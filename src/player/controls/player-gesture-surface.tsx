/*
 * Puts one button over the video that passes pointer, click and touch events to the handlers in
 * `player.interaction` and `screenFit`, and draws the feedback for them. It keeps no state: the
 * speed notice, seek bubbles and playback pulse appear when the interaction model changes the
 * values read here.
 */
import { ChevronsLeft, ChevronsRight, FastForward, Pause, Play } from 'lucide-react'
import type { TouchEvent } from 'react'
import { gestureConfig } from './interaction/gesture-config'
import type { PlayerParts } from './player-parts'

type TouchHandler = (event: TouchEvent<HTMLElement>) => void

interface PlayerGestureSurfaceProps {
  player: PlayerParts
  /** Pinch handlers in fullscreen; null where pinching zooms the page. */
  screenFit: Record<'start' | 'move' | 'end' | 'cancel', TouchHandler> | null
}

/** One button that covers the whole video, and the feedback of its gestures. */
export function PlayerGestureSurface({ player, screenFit }: PlayerGestureSurfaceProps) {
  // A lost pointer capture goes to the cancel handler. Browsers also report it after a normal
  // release, so that handler has to cope with a gesture that has already ended.
  const { media, interaction } = player
  const { skipVisual, playbackVisual, isFastForwarding } = interaction
  // The type is also the key of the pulse, so a change from play to pause while it is visible
  // mounts a new element instead of updating the old one.
  const PlaybackIcon = playbackVisual.type === 'play' ? Play : Pause
  return (
    <>
      <button
        type="button"
        className="player-surface"
        data-player-surface=""
        data-fullscreen={screenFit ? '' : undefined}
        aria-label={media.isPlaying ? 'Приостановить воспроизведение' : 'Начать воспроизведение'}
        onPointerDown={interaction.handleOverlayPointerDown}
        onPointerUp={interaction.handleOverlayPointerRelease}
        onPointerCancel={interaction.handleOverlayPointerCancel}
        onLostPointerCapture={interaction.handleOverlayPointerCancel}
        onPointerMove={interaction.handleOverlayPointerMove}
        onClick={interaction.handleOverlayClick}
        onTouchStart={screenFit?.start}
        onTouchMove={screenFit?.move}
        onTouchEnd={screenFit?.end}
        onTouchCancel={screenFit?.cancel}
      />
      {isFastForwarding && (
        <p className="player-speed" role="status">
          <FastForward className="icon icon-sm fill-current" />
          Перемотка ×{gestureConfig.fastForwardRate}
        </p>
      )}
      {(['left', 'right'] as const).map((direction) => (
        <SeekStepBubble
          key={direction}
          direction={direction}
          visible={skipVisual.visible && skipVisual.direction === direction}
        />
      ))}
      {playbackVisual.visible && (
        <span key={playbackVisual.type} className="player-pulse" aria-hidden="true">
          <PlaybackIcon className="icon fill-current" />
        </span>
      )}
    </>
  )
}

interface SeekStepBubbleProps {
  direction: 'left' | 'right'
  /**
   * Both bubbles stay mounted. When this is false the attribute is left out, because React would
   * write `false` as text and a `[data-visible]` selector would still match.
   */
  visible: boolean
}

function SeekStepBubble({ direction, visible }: SeekStepBubbleProps) {
  // Only arrows and sign depend on the direction: with a step of 10, left reads −10 and right +10.
  const isBack = direction === 'left'
  const Arrows = isBack ? ChevronsLeft : ChevronsRight
  return (
    <span
      className="player-step num"
      data-direction={direction}
      data-visible={visible || undefined}
      aria-hidden="true"
    >
      <Arrows className="icon" />
      {isBack ? '−' : '+'}
      {gestureConfig.seekStepSeconds} сек
    </span>
  )
}
