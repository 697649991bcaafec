/*
 * Joins the hooks for fullscreen, visibility of the controls, gestures, keyboard and preview into
 * one object for the player's components. Gestures and keys receive the same actions, so both skip
 * and toggle playback in the same way. If commands are passed in, they replace the player's own
 * toggling and seeking. Position, duration and paused state are read from the video element when
 * an action runs, not taken from the last render.
 */
import type { RefObject } from 'react'
import type { SkipTimes } from '../data/skip-times'
import { readMediaSnapshot } from '../media/media-snapshot'
import type { PlaybackClock } from '../media/playback-clock'
import type { PlayerMediaSource } from '../media/player-media'
import { useControlsVisibility } from './interaction/use-controls-visibility'
import type { RoomPlayback } from './interaction/use-fast-forward-hold'
import { useOverlayGestures } from './interaction/use-overlay-gestures'
import { usePlayerFullscreen } from './interaction/use-player-fullscreen'
import { usePlayerKeyboard } from './interaction/use-player-keyboard'
import { usePlayerPreview } from './interaction/use-player-preview'
import { useTransientVisual } from './interaction/use-transient-visual'

export interface InteractionInput extends RoomPlayback {
  currentSource: PlayerMediaSource | null
  currentSourceId: string | undefined
  containerElement: HTMLDialogElement | null
  videoElement: HTMLVideoElement | null
  containerRef: RefObject<HTMLDialogElement | null>
  fullscreenRef: RefObject<HTMLElement | null>
  videoRef: RefObject<HTMLVideoElement | null>
  isPlaying: boolean
  clock: PlaybackClock
  videoError: boolean
  /** There is no source to play, because getting one has failed. */
  sourcesError: boolean
  previewImages: readonly string[]
  togglePlayback: () => void
  skip: (seconds: number) => void
  seek: (seconds: number) => void
  /** The opening or ending that plays now. */
  activeSkip: 'op' | 'ed' | null
  skipTimes: SkipTimes
  /** Called before the viewer starts or stops the video. */
  onPlaybackAttempt?: (() => void) | undefined
  /** In a watch room these take the place of the player's own commands. */
  onTogglePlaybackCommand?: (() => void) | undefined
  onSeekCommand?: ((seconds: number) => void) | undefined
}

/** For players without a preview: always the same list, so that nothing starts anew. */
export const noPreviewImages: readonly string[] = []

/** Everything that a viewer does with the picture, and what the player answers. */
export function useKodikPlayerInteractionModel(input: InteractionInput) {
  const { videoRef, isPlaying, onSeekCommand, onTogglePlaybackCommand } = input
  const { isFullscreen, toggleFullscreen } = usePlayerFullscreen(input)
  // `toggleControls` is held back for the gestures, while the rest is spread into the result.
  const { toggleControls, ...controls } = useControlsVisibility(isPlaying, input.containerRef)
  const [skipVisual, showSkip] = useTransientVisual<{ direction: 'left' | 'right' }>({
    direction: 'right',
  })
  const [playbackVisual, showPlayback] = useTransientVisual<{ type: 'play' | 'pause' }>({
    type: 'play',
  })
  const preview = usePlayerPreview({
    images: input.previewImages,
    sourceId: input.currentSourceId,
    isPlaying,
    clock: input.clock,
    hasError: input.videoError || input.sourcesError,
  })

  const seek = onSeekCommand ?? input.seek

  function togglePlaybackWithVisual(): void {
    const video = videoRef.current
    if (!video) return
    input.onPlaybackAttempt?.()
    // The icon is chosen before the toggle, from the state that is about to end: a paused video
    // shows play. After `toggle()` the snapshot could already hold the new state and give the
    // opposite icon.
    showPlayback({ type: readMediaSnapshot(video).paused ? 'play' : 'pause' })
    const toggle = onTogglePlaybackCommand ?? input.togglePlayback
    toggle()
  }

  function skip(seconds: number): void {
    // The player's own `skip` takes a relative step, but a seek command takes an absolute
    // position, which is computed below.
    if (!onSeekCommand) {
      input.skip(seconds)
      return
    }
    if (!videoRef.current) return
    const { currentTime, duration } = readMediaSnapshot(videoRef.current)
    // Without a known length there is no upper limit for the target, so the step is dropped.
    if (!isKnown(duration)) return
    // At 1195 of 1200 seconds, a step of +10 gives 1205 and is cut to 1200. At 4 seconds, a step
    // of −10 gives −6 and becomes 0.
    onSeekCommand(Math.min(Math.max(currentTime + seconds, 0), duration))
  }

  function handleSkipSection(): void {
    const section = input.activeSkip && input.skipTimes[input.activeSkip]
    if (!videoRef.current || !section) return
    const { duration } = readMediaSnapshot(videoRef.current)
    // A section that ends at 1425 in a video of 1420 seconds leads to 1420. With an unknown
    // duration the end time is used as it is, since it is already an absolute position.
    seek(isKnown(duration) ? Math.min(section.endTime, duration) : section.endTime)
  }

  const actions = {
    ...{ toggleFullscreen, skip, togglePlayback: togglePlaybackWithVisual },
    // Only shows the feedback; the seeking itself is the separate `skip`.
    triggerSkipVisual: (direction: 'left' | 'right') => showSkip({ direction }),
  }
  // `actions` must come after `input`, because both contain `skip` and `togglePlayback`. In the
  // reverse order the gestures would get the plain versions, which bypass the commands and the
  // playback visual.
  const gestures = useOverlayGestures({
    ...input,
    ...actions,
    toggleControls,
    handleMouseActivity: controls.handleMouseActivity,
    sharedPlayback: onTogglePlaybackCommand !== undefined,
  })
  usePlayerKeyboard({ ...actions, videoRef, container: input.containerElement })

  return {
    ...controls,
    ...gestures,
    ...preview,
    ...{ skipVisual, playbackVisual, isFullscreen, toggleFullscreen },
    ...{ togglePlaybackWithVisual, handleSkipSection },
    handleResumeFromStart(): void {
      // Goes through `seek`, so a seek command applies here too.
      if (videoRef.current) seek(0)
    },
    /** Where menus have to open to be seen while the player fills the screen. */
    portalContainer: isFullscreen ? input.containerElement : null,
  }
}

/**
 * A video element reports NaN before its metadata has loaded and Infinity for an unbounded stream.
 * Neither of them counts as a length, nor does 0.
 */
const isKnown = (duration: number) => Number.isFinite(duration) && duration > 0
