/*
 * Wraps the catalog's quality and dub actions so that the new source continues where the old one
 * was. A quality change first holds the last frame, then changes the catalog and stores the
 * position as a pending seek. A dub change stores the position but holds no frame.
 */
import type { RefObject } from 'react'
import type { PlayerEpisode } from '@/shared/contracts/player-catalog.contract'
import type { PendingSeek } from '../../common/pending-seek'
import type { PlayerMediaSource } from '../../common/player-media'
import { isMediaBindingCurrent } from '../media-bindings'
import { readMediaSnapshot } from '../media-snapshot'
import { useQualityFrameHold } from './use-quality-frame-hold'

interface QualityAndAudioSwitchInput {
  /** The current source, and the actions that change it. */
  catalog: {
    currentSource: PlayerMediaSource | null
    currentEpisode: PlayerEpisode | undefined
    selectedQuality: string | null
    setSelectedQuality: (quality: string) => void
    selectedAudioTrack: number | null
    selectAudioTrack: (id: number) => void
    pendingSeekRef: PendingSeek
  }
  videoRef: RefObject<HTMLVideoElement | null>
  failed: boolean
}

/** Changes quality or dub without losing the playback position. */
export function useQualityAndAudioSwitch(input: QualityAndAudioSwitchInput) {
  const { catalog, videoRef, failed } = input
  const { currentSource, pendingSeekRef } = catalog
  const sourceId = catalog.currentEpisode?.source_id
  const qualityTransition = useQualityFrameHold({ videoRef, pendingSeekRef, sourceId, failed })

  function preservePosition(): void {
    const video = videoRef.current
    // When the element is bound to another source, its time says nothing about this one.
    if (!video || !isMediaBindingCurrent(video, sourceId, currentSource?.src)) return
    const { ready, ended, expectedTime } = readMediaSnapshot(video)
    // A video that has ended restarts at 0, not at its last second.
    if (ready && expectedTime >= 0) pendingSeekRef.restore(ended ? 0 : expectedTime)
  }

  return {
    qualityTransition,

    setSelectedQuality(quality: string): void {
      // The capture comes before the catalog changes, while the element still shows the old
      // picture. If it fails, the quality stays as it is.
      if (quality === catalog.selectedQuality || !qualityTransition.begin()) return
      try {
        catalog.setSelectedQuality(quality)
        preservePosition()
      } catch (error) {
        // Otherwise the frame would go on covering a video whose quality didn't change.
        qualityTransition.clear()
        throw error
      }
    },

    selectAudioTrack(id: number): void {
      catalog.selectAudioTrack(id)
      // Tracks within a stream are switched during playback; a dub with its own URL has to load.
      if (id !== catalog.selectedAudioTrack && currentSource?.playlistAudio) preservePosition()
    },
  }
}
