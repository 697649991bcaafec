import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import type {
  PlayerPlaybackRate,
  PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import type { PendingSeek } from '../common/pending-seek'
import type { MediaFailure, PlayerMediaSource, PlayerPosition } from '../common/player-media'
import { usePersistedVolume } from '../preferences/use-persisted-volume'
import { useSourceBinding } from './binding/use-source-binding'
import { isMediaBindingCurrent } from './media-bindings'
import { useRemoteStatus } from './remote-playbacks'
import { useMediaStatus } from './state/use-media-status'
import { usePlaybackControls } from './state/use-playback-controls'
import { usePlaybackResume } from './state/use-playback-resume'

interface PlayerMediaInput {
  videoElement: HTMLVideoElement | null
  videoRef: RefObject<HTMLVideoElement | null>
  /** A new object reloads the source, even if its content is the same. */
  currentSource: PlayerMediaSource | null
  sourceId: string | undefined
  selection: PlayerSelection | null
  selectedAudioTrack: number | null
  playbackRate: PlayerPlaybackRate
  pendingSeekRef: PendingSeek
  /** The viewer's position in the current episode. */
  currentPositionRef: RefObject<PlayerPosition | null>
}

export type PlayerMedia = ReturnType<typeof usePlayerMedia>

/** Plays the selected source from the viewer's position. Returns its state and the playback commands. */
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
    // Without a selection, the pending position belongs to an episode that the catalogue no longer has.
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
  // An episode whose source is still being resolved has nothing to bind yet.
  const reset = useEffectEvent(resetSource)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each episode starts with a new state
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
    /** Whether the cast device still loads; null for local playback. */
    remoteStatus: useRemoteStatus(video),
    refresh,
  }
}
