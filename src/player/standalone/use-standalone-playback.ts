/*
 * Assembles the shared player hooks for a video without episodes or dubs. The elements go to
 * `usePlayerMedia`, and its result goes with them to the interaction model. Both get the same
 * source and id, so they agree on what is playing.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerMediaSource } from '../common/player-media'
import { useKodikPlayerInteractionModel } from '../controls/interaction/use-kodik-player-interaction-model'
import { usePlayerElements } from '../media/use-player-elements'
import { usePlayerMedia } from '../media/use-player-media'

export type StandalonePlayback = ReturnType<typeof useStandalonePlayback>

/** Plays a single video. A new `source` object reloads it; with the same `sourceId`, the position is kept. */
export function useStandalonePlayback(
  source: PlayerMediaSource | null,
  sourceId: string | undefined,
) {
  const elements = usePlayerElements()
  const [playbackRate, setPlaybackRate] = useState<PlayerPlaybackRate>(1)
  // The state initializer creates the object once, and it stays the same for the component's
  // lifetime.
  const [pendingSeekRef] = useState(createPendingSeek)
  const currentPositionRef = useRef(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another video starts without a position
  useLayoutEffect(() => {
    // Runs on mount and when the id changes. Being declared before `usePlayerMedia`, it clears the
    // old position ahead of that hook's own layout and passive effects.
    pendingSeekRef.resumeAt(null)
  }, [sourceId])

  const media = usePlayerMedia({
    ...elements,
    currentSource: source,
    sourceId,
    pendingSeekRef,
    currentPositionRef,
    playbackRate,
    selection: null,
    selectedAudioTrack: null,
  })
  const interaction = useKodikPlayerInteractionModel({
    elements,
    media,
    currentSource: source,
    currentSourceId: sourceId,
  })
  return { elements, media, interaction, playbackRate, setPlaybackRate }
}
