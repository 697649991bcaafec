import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import type {
  PlayerPlaybackRate,
  PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import { usePersistedVolume } from '../preferences/use-persisted-volume'
import type { PendingSeek } from '../shared/pending-seek'
import type { MediaFailure, PlayerMediaSource, PlayerPosition } from '../shared/player-media'
import { useSourceBinding } from './binding/use-source-binding'
import { isMediaBindingCurrent } from './media-bindings'
import { useRemoteStatus } from './remote-playbacks'
import { useMediaStatus } from './state/use-media-status'
import { usePlaybackControls } from './state/use-playback-controls'
import { usePlaybackResume } from './state/use-playback-resume'

interface PlayerMediaInput {
  videoElement: HTMLVideoElement | null
  videoRef: RefObject<HTMLVideoElement | null>
  /** Another record loads anew, even when it says the same. */
  currentSource: PlayerMediaSource | null
  sourceId: string | undefined
  selection: PlayerSelection | null
  selectedAudioTrack: number | null
  playbackRate: PlayerPlaybackRate
  pendingSeekRef: PendingSeek
  /** Where the viewer is in the episode that is played. */
  currentPositionRef: RefObject<PlayerPosition | null>
}

export type PlayerMedia = ReturnType<typeof usePlayerMedia>

/** Plays the chosen source from the viewer's place: what it does, and what a viewer can do to it. */
export function usePlayerMedia(input: PlayerMediaInput) {
  const { videoElement: video, videoRef, currentSource, sourceId, pendingSeekRef } = input
  const { playbackRate } = input
  const url = currentSource?.src
  const [lastFailure, setLastFailure] = useState<MediaFailure | null>(null)
  const isCurrentFailure =
    lastFailure?.source === currentSource && lastFailure?.sourceId === sourceId
  const mediaFailure = isCurrentFailure ? (lastFailure?.failure ?? null) : null

  const { resumeProblem, acceptSeek, applyPendingSeek } = usePlaybackResume({
    video,
    source: currentSource,
    sourceId,
    pendingSeekRef,
  })
  usePersistedVolume(video)
  // biome-ignore lint/correctness/useExhaustiveDependencies: loading another source resets the rate
  useLayoutEffect(() => {
    if (video) Object.assign(video, { defaultPlaybackRate: playbackRate, playbackRate })
  }, [video, currentSource, playbackRate])

  const { resetStatus, refresh, ...status } = useMediaStatus({ video, sourceId, url })
  const controls = usePlaybackControls({
    videoRef,
    refresh,
    onSeekApplied: acceptSeek,
    isBound: (element) => isMediaBindingCurrent(element, sourceId, url),
  })

  function resetSource(): void {
    // The place in an episode that the catalogue no longer has is nowhere in the one that is shown.
    resetStatus((input.selection && pendingSeekRef.current) ?? 0)
    setLastFailure(null)
  }
  useSourceBinding({
    video,
    currentSource,
    sourceId,
    pendingSeekRef,
    selection: input.selection,
    selectedAudioTrack: input.selectedAudioTrack,
    currentPositionRef: input.currentPositionRef,
    onStateReset: resetSource,
    onFatalError: setLastFailure,
  })
  // An episode whose source is still being looked up has nothing to bind yet.
  const reset = useEffectEvent(resetSource)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode begins with a state of its own
  useEffect(() => reset(), [sourceId])

  const { isPlaying, isEnded, isBuffering, duration, volume, muted, clock } = status
  return {
    ...controls,
    isEnded,
    duration,
    volume,
    muted,
    clock,
    mediaFailure,
    resumeProblem,
    applyPendingSeek,
    isPlaying: isPlaying && !mediaFailure,
    isBuffering: isBuffering && !mediaFailure,
    videoError: mediaFailure !== null,
    /** Whether a television has yet to load what it is given; null while the film plays here. */
    remoteStatus: useRemoteStatus(video),
    refresh,
  }
}
