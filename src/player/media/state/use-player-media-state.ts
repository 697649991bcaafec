/*
 * Combines the media status, the viewer's controls and the last failure into one object for the
 * player. The controls use the status hook's refresh, so a command shows up at once. A failure
 * overrides the status: while it applies, the video counts as neither playing nor buffering.
 */
import { type RefObject, useLayoutEffect, useState } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import { usePersistedVolume } from '../../preferences/use-persisted-volume'
import { isMediaBindingCurrent } from '../media-bindings'
import type { MediaFailure, PlayerMediaSource } from '../player-media'
import { type AutoSkipInput, useAutoSkip } from './use-auto-skip'
import { useMediaStatus } from './use-media-status'
import { usePlaybackControls } from './use-playback-controls'

export interface PlayerMediaStateInput extends AutoSkipInput {
  videoElement: HTMLVideoElement | null
  videoRef: RefObject<HTMLVideoElement | null>
  currentSource: PlayerMediaSource | null
  sourceId: string | undefined
  pendingSeekRef: RefObject<number | null>
  playbackRate: PlayerPlaybackRate
  /** Called once for every end of an episode. */
  onEpisodeEnded?: (() => void) | undefined
  onSeekApplied?: (() => void) | undefined
}

/** What a player's video does, and what a viewer can do to it. */
export function usePlayerMediaState(input: PlayerMediaStateInput) {
  const { videoElement: video, videoRef, currentSource, sourceId, playbackRate } = input
  const url = currentSource?.src
  const [lastFailure, setLastFailure] = useState<MediaFailure | null>(null)
  // A failure only counts for the source and episode it was reported for, so a late report about a
  // previous source has no effect.
  const counts = lastFailure?.source === currentSource && lastFailure?.sourceId === sourceId
  const mediaFailure = counts ? (lastFailure?.failure ?? null) : null

  usePersistedVolume(video)
  // biome-ignore lint/correctness/useExhaustiveDependencies: loading another source resets the rate
  useLayoutEffect(() => {
    // Loading a source sets playbackRate back to defaultPlaybackRate, so both are set.
    if (video) Object.assign(video, { defaultPlaybackRate: playbackRate, playbackRate })
  }, [video, currentSource, playbackRate])

  const { resetStatus, refresh, ...status } = useMediaStatus({
    ...{ video, sourceId, url, pendingSeekRef: input.pendingSeekRef },
    checkAutoSkip: useAutoSkip(sourceId, input),
    onEpisodeEnded: input.onEpisodeEnded,
  })
  const controls = usePlaybackControls({
    ...{ videoRef, refresh, onSeekApplied: input.onSeekApplied },
    // Compares with the source of this render, so a seek can't land in an element that still holds
    // another one.
    isBound: (element) => isMediaBindingCurrent(element, sourceId, url),
  })
  const { isPlaying, isEnded, isBuffering, duration, volume, muted, clock } = status
  return {
    ...controls,
    ...{ isEnded, duration, volume, muted, clock, mediaFailure },
    isPlaying: isPlaying && !mediaFailure,
    isBuffering: isBuffering && !mediaFailure,
    videoError: mediaFailure !== null,
    // Changes only the displayed position; the element isn't moved.
    setCurrentTime: (currentTime: number) => clock.set({ currentTime }),
    markVideoFailed: setLastFailure,
    resetForSourceChange(): void {
      resetStatus()
      // Loading the same source again would otherwise still match the old failure and keep showing
      // the error.
      setLastFailure(null)
    },
  }
}
