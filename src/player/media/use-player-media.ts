import type { SourceBindingInput } from './binding/use-source-binding'
import { useSourceBinding } from './binding/use-source-binding'
import { usePlaybackResume } from './state/use-playback-resume'
import { type PlayerMediaStateInput, usePlayerMediaState } from './state/use-player-media-state'

type PlayerMediaInput = Omit<PlayerMediaStateInput, 'onSeekApplied'> &
  Pick<SourceBindingInput, 'selectedAudioTrack' | 'selection' | 'currentPositionRef'>

/** Plays the chosen source: its state and controls, and where to go on from. */
export function usePlayerMedia(input: PlayerMediaInput) {
  const { videoElement: video, currentSource, sourceId, pendingSeekRef } = input
  const resume = usePlaybackResume({ video, source: currentSource, sourceId, pendingSeekRef })
  const { markVideoFailed, ...state } = usePlayerMediaState({
    ...input,
    onSeekApplied: resume.acceptSeek,
  })
  useSourceBinding({
    ...input,
    video,
    onStateReset: state.resetForSourceChange,
    onFatalError: markVideoFailed,
  })
  const { resumeProblem, applyPendingSeek } = resume
  return { ...state, resumeProblem, applyPendingSeek }
}
