import { useLayoutEffect, useRef, useState } from 'react'
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import {
  noPreviewImages,
  useKodikPlayerInteractionModel,
} from '../controls/use-kodik-player-interaction-model'
import { noSkipTimes } from '../data/skip-times'
import { useSourceBinding } from '../media/binding/use-source-binding'
import type { PlayerMediaSource } from '../media/player-media'
import { usePlaybackResume } from '../media/state/use-playback-resume'
import { usePlayerMediaState } from '../media/state/use-player-media-state'
import { usePlayerElements } from '../media/use-player-elements'

export type StandalonePlayback = ReturnType<typeof useStandalonePlayback>

/**
 * Plays one known video. Each new `source` record loads it again; under the same `sourceId` the viewer
 * stays where they were.
 */
export function useStandalonePlayback(
  source: PlayerMediaSource | null,
  sourceId: string | undefined,
  sourcesError: boolean,
) {
  const elements = usePlayerElements()
  const { videoElement: video } = elements
  const [playbackRate, setPlaybackRate] = useState<PlayerPlaybackRate>(1)
  const pendingSeekRef = useRef<number>(null)
  const currentPositionRef = useRef(null)
  const off = useRef(false)
  const skipTimesRef = useRef(noSkipTimes)

  const resume = usePlaybackResume({ video, source, sourceId, pendingSeekRef })
  // biome-ignore lint/correctness/useExhaustiveDependencies: no position passes from one video to the next
  useLayoutEffect(() => resume.acceptSeek(), [sourceId])

  const { resetForSourceChange, markVideoFailed, ...state } = usePlayerMediaState({
    ...elements,
    ...{ currentSource: source, sourceId, pendingSeekRef, playbackRate, skipTimesRef },
    ...{ autoSkipOpRef: off, autoSkipEdRef: off, onSeekApplied: resume.acceptSeek },
  })
  const media = { ...state, resetForSourceChange, markVideoFailed }
  const interaction = useKodikPlayerInteractionModel({
    ...elements,
    ...media,
    ...{ currentSource: source, currentSourceId: sourceId, sourcesError },
    ...{ seek: media.handleSeek, previewImages: noPreviewImages },
    ...{ activeSkip: null, skipTimes: noSkipTimes },
  })
  useSourceBinding({
    ...{ video, currentSource: source, sourceId, pendingSeekRef, currentPositionRef },
    ...{ selectedAudioTrack: null, selection: null },
    ...{ onStateReset: resetForSourceChange, onFatalError: markVideoFailed },
  })
  return { elements, media, interaction, resume, playbackRate, setPlaybackRate }
}
