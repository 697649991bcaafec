/*
 * Carries out the viewer's commands: play and pause, seeking, volume and mute. Each one looks up
 * the element at the moment of the call, sends the change to the element or the cast device, and
 * then refreshes the displayed state without waiting for an event. Seeking also requires that the
 * element is bound to the displayed source and ready.
 */
import type { RefObject } from 'react'
import { isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { applyMediaCommand } from '../media-command'
import { readMediaSnapshot } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'

interface PlaybackControlsInput {
  videoRef: RefObject<HTMLVideoElement | null>
  /** Whether the element still plays the displayed source. */
  isBound: (video: HTMLVideoElement) => boolean
  /** Shows a change immediately. */
  refresh: () => void
  onSeekApplied?: (() => void) | undefined
}

const clamp = (value: number, max: number) => Math.min(Math.max(value, 0), max)

/** The viewer's playback commands, for local playback and casting. */
export function usePlaybackControls(input: PlaybackControlsInput) {
  const { videoRef, isBound, refresh, onSeekApplied } = input

  const canSeek = (video: HTMLVideoElement) => isBound(video) && readMediaSnapshot(video).ready

  // Expects a position that the caller has checked or limited. The command isn't awaited, so the
  // refresh follows at once.
  function seekTo(video: HTMLVideoElement, position: number): void {
    void applyMediaCommand(video, { position })
    onSeekApplied?.()
    refresh()
  }

  async function setPlaying(video: HTMLVideoElement, playing: boolean): Promise<void> {
    // Remembered to tell later whether a failure still concerns the loaded video.
    const { src } = video
    try {
      await applyMediaCommand(video, { playing })
    } catch (error) {
      // Load errors are shown over the video, beside the retry button.
      if (video.error) return
      // A play request interrupted by a pause or a new load is rejected as aborted, which is no
      // error for the viewer. Neither is a failure of a video that has since been replaced.
      if (!isAbortError(error) && videoRef.current === video && video.src === src) toastError(error)
    }
  }

  return {
    togglePlayback(): void {
      const video = videoRef.current
      if (!video) return
      // Toggles what was last requested, so a second press while playback is still starting takes
      // the request back.
      void setPlaying(video, !readMediaSnapshot(video).isPlayRequested)
      refresh()
    },

    skip(seconds: number): void {
      const video = videoRef.current
      if (!video || !canSeek(video)) return
      if (!Number.isFinite(seconds)) throw new RangeError('Некорректный интервал перемотки')
      const { expectedTime, duration } = readMediaSnapshot(video)
      // In a video of 1400 seconds, +10 at 1395 leads to 1400, and -10 at 5 leads to 0.
      seekTo(video, clamp(expectedTime + seconds, duration))
    },

    handleSeek(seconds: number): void {
      if (!Number.isFinite(seconds) || seconds < 0) {
        throw new RangeError('Некорректная позиция просмотра')
      }
      const video = videoRef.current
      if (!video || !canSeek(video)) return
      // Unlike a skip, an absolute position past the end is refused, not limited.
      if (seconds > readMediaSnapshot(video).duration) {
        throw new RangeError('Позиция просмотра превышает длительность видео')
      }
      seekTo(video, seconds)
    },

    handleVolumeChange(volume: number): void {
      // Written as a negation so that NaN is refused too: both of its comparisons are false.
      if (!(volume >= 0 && volume <= 1)) throw new RangeError('Некорректная громкость')
      const video = videoRef.current
      // Dragging the volume to 0 also mutes, and any higher value unmutes.
      if (video) setSound(video, volume, volume === 0)
      refresh()
    },

    toggleMute(): void {
      if (videoRef.current) toggleSound(videoRef.current)
      refresh()
    },
  }
}

/** Works for local playback and casting. */
export function setSound(video: HTMLVideoElement, volume: number, muted: boolean): void {
  const remote = getRemotePlayback(video)
  if (remote) remote.volume(volume, muted)
  else Object.assign(video, { volume, muted })
}

/** Unmuting at volume 0 would stay silent, so the volume is set to half. */
export function toggleSound(video: HTMLVideoElement): void {
  const { volume, muted } = readMediaSnapshot(video)
  // At volume 0 the result is 0.5 and unmuted, whatever the mute state was; at 0.3 only the mute
  // state flips.
  if (volume === 0) setSound(video, 0.5, false)
  else setSound(video, volume, !muted)
}
