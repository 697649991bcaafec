import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import type { PlayerMediaSource } from '../../common/player-media'
import type { PlayerElements } from '../../media/use-player-elements'
import type { PlayerMedia } from '../../media/use-player-media'
import { useControlsVisibility } from './use-controls-visibility'
import type { RoomPlayback } from './use-fast-forward-hold'
import { useOverlayGestures } from './use-overlay-gestures'
import { usePlayerFullscreen } from './use-player-fullscreen'
import { usePlayerKeyboard } from './use-player-keyboard'
import { useTransientVisual } from './use-transient-visual'

interface InteractionInput {
  elements: PlayerElements
  media: Pick<PlayerMedia, 'isPlaying' | 'togglePlayback' | 'skip'>
  currentSource: PlayerMediaSource | null
  currentSourceId: string | undefined
  /** Called before the viewer toggles playback. */
  onPlaybackAttempt?: () => void
  /** Set in a watch room, where every command affects all viewers. */
  room?: RoomPlayback | undefined
}

export type PlayerInteraction = ReturnType<typeof useKodikPlayerInteractionModel>

/** Taps, gestures, keys, fullscreen and the visibility of the controls. */
export function useKodikPlayerInteractionModel(input: InteractionInput) {
  const { elements, media, onPlaybackAttempt, room } = input
  const { isPlaying, skip } = media
  const { videoRef, containerRef, videoElement, containerElement } = elements
  usePauseDialogQueue(isPlaying)
  const { isFullscreen, toggleFullscreen } = usePlayerFullscreen(elements)
  const { toggleControls, ...controls } = useControlsVisibility(isPlaying, containerRef)
  const [skipVisual, showSkip] = useTransientVisual<{ direction: 'left' | 'right' }>({
    direction: 'right',
  })
  const [playbackVisual, showPlayback] = useTransientVisual<{ type: 'play' | 'pause' }>({
    type: 'play',
  })

  function togglePlaybackWithVisual(): void {
    if (!videoRef.current) return
    onPlaybackAttempt?.()
    showPlayback({ type: isPlaying ? 'pause' : 'play' })
    media.togglePlayback()
  }

  const actions = {
    toggleFullscreen,
    skip,
    togglePlayback: togglePlaybackWithVisual,
    triggerSkipVisual: (direction: 'left' | 'right') => showSkip({ direction }),
  }
  const gestures = useOverlayGestures({
    ...actions,
    videoElement,
    containerRef,
    toggleControls,
    onPlaybackAttempt,
    room,
    currentSource: input.currentSource,
    currentSourceId: input.currentSourceId,
    handleMouseActivity: controls.handleMouseActivity,
  })
  usePlayerKeyboard({
    ...actions,
    videoRef,
    container: containerElement,
    showControls: controls.handleMouseActivity,
  })

  return {
    ...controls,
    ...gestures,
    skipVisual,
    playbackVisual,
    isFullscreen,
    toggleFullscreen,
    togglePlaybackWithVisual,
  }
}
