import type { RefObject } from 'react'
import { isAbortError } from '@/shared/api/errors'
import { toastError } from '@/shared/api/report-error'
import { applyMediaCommand } from '../media-command'
import { readMediaSnapshot } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'
import { hasKnownLength } from './use-playback-resume'

interface PlaybackControlsInput {
  videoRef: RefObject<HTMLVideoElement | null>
  /** Whether the element still plays what the viewer sees. */
  isBound: (video: HTMLVideoElement) => boolean
  /** Shows at once what was changed. */
  refresh: () => void
  onSeekApplied?: (() => void) | undefined
}

const clamp = (value: number, most: number) => Math.min(Math.max(value, 0), most)

/** What a viewer can do to a video, here or on a television. */
export function usePlaybackControls(input: PlaybackControlsInput) {
  const { videoRef, isBound, refresh, onSeekApplied } = input

  function seekTo(video: HTMLVideoElement, position: number): void {
    video.currentTime = position
    onSeekApplied?.()
    refresh()
  }

  const canSeek = (video: HTMLVideoElement) =>
    isBound(video) && hasKnownLength(video) && video.seekable.length > 0

  return {
    togglePlayback(): void {
      const video = videoRef.current
      if (!video) return
      const remote = getRemotePlayback(video)
      if (remote) {
        const { ended } = readMediaSnapshot(video)
        const again = { position: 0, playing: true }
        void applyMediaCommand(video, ended ? again : { playing: !remote.playing })
      } else if (video.paused) void playOrExplain(video, videoRef)
      else video.pause()
      refresh()
    },

    skip(seconds: number): void {
      const video = videoRef.current
      if (!video) return
      if (getRemotePlayback(video)) {
        const { ready, expectedTime, duration } = readMediaSnapshot(video)
        if (!isBound(video) || !ready || !Number.isFinite(seconds)) return
        void applyMediaCommand(video, { position: clamp(expectedTime + seconds, duration) })
        refresh()
        return
      }
      if (!canSeek(video)) return
      if (!Number.isFinite(seconds)) throw new RangeError('Некорректный интервал перемотки')
      seekTo(video, clamp(readMediaSnapshot(video).expectedTime + seconds, video.duration))
    },

    handleSeek(seconds: number): void {
      if (!Number.isFinite(seconds) || seconds < 0) {
        throw new RangeError('Некорректная позиция просмотра')
      }
      const video = videoRef.current
      if (!video) return
      if (getRemotePlayback(video)) {
        const { ready, duration } = readMediaSnapshot(video)
        if (!isBound(video) || !ready || seconds > duration) return
        void applyMediaCommand(video, { position: seconds })
        refresh()
        return
      }
      if (!canSeek(video)) return
      if (seconds > video.duration) {
        throw new RangeError('Позиция просмотра превышает длительность видео')
      }
      seekTo(video, seconds)
    },

    handleVolumeChange(volume: number): void {
      if (!(volume >= 0 && volume <= 1)) throw new RangeError('Некорректная громкость')
      const video = videoRef.current
      if (video) setSound(video, volume, volume === 0)
      refresh()
    },

    toggleMute(): void {
      if (videoRef.current) toggleSound(videoRef.current)
      refresh()
    },
  }
}

/** Sets the sound of a video, here or on a television. */
export function setSound(video: HTMLVideoElement, volume: number, muted: boolean): void {
  const remote = getRemotePlayback(video)
  if (remote) remote.volume(volume, muted)
  else Object.assign(video, { volume, muted })
}

/** What was turned down to nothing comes back at half: without its "muted" alone it would stay silent. */
export function toggleSound(video: HTMLVideoElement): void {
  const { volume, muted } = readMediaSnapshot(video)
  if (volume === 0) setSound(video, 0.5, false)
  else setSound(video, volume, !muted)
}

async function playOrExplain(
  video: HTMLVideoElement,
  videoRef: RefObject<HTMLVideoElement | null>,
): Promise<void> {
  const { src } = video
  try {
    await video.play()
  } catch (error) {
    // A video that can't be loaded is reported over the picture, beside the button that tries again.
    if (video.error) return
    if (!isAbortError(error) && videoRef.current === video && video.src === src) toastError(error)
  }
}
