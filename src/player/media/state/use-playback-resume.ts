import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PendingSeek } from '../../common/pending-seek'
import type { PlayerMediaSource } from '../../common/player-media'
import { isMediaBindingCurrent } from '../media-bindings'
import { subscribeMediaEvents } from '../media-events'
import { hasKnownDuration } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'

interface PlaybackResumeInput {
  video: HTMLVideoElement | null
  source: PlayerMediaSource | null
  sourceId: string | undefined
  pendingSeekRef: PendingSeek
}

const events = ['emptied', 'loadedmetadata', 'durationchange', 'canplay', 'progress', 'seeked']

/** Seeks to the pending position as soon as it is available, and prevents playback before that. */
export function usePlaybackResume({
  video,
  source,
  sourceId,
  pendingSeekRef,
}: PlaybackResumeInput) {
  /** The source that lacks the pending position. The viewer has to decide then. */
  const [problem, setProblem] = useState<PlayerMediaSource | null>(null)
  /** The last seek that was started. A new or reloaded source needs its own. */
  const issuedSeek = useRef<{ source: PlayerMediaSource; time: number }>(null)

  function acceptSeek(): void {
    issuedSeek.current = null
    pendingSeekRef.applied()
    setProblem(null)
  }

  /** Returns whether playback may start: nothing is pending, or the seek has begun. */
  function applyPendingSeek(): boolean {
    if (video && getRemotePlayback(video)) {
      setProblem(null)
      return false
    }
    const time = pendingSeekRef.current
    if (time === null) return true
    if (!Number.isFinite(time) || time < 0) {
      throw new RangeError('Некорректная сохранённая позиция просмотра')
    }
    if (!video || !source || !isMediaBindingCurrent(video, sourceId, source.src)) return false
    const isIssued = issuedSeek.current?.source === source && issuedSeek.current.time === time
    // After a seek, the position may differ by a frame.
    const hasArrived = !video.seeking && (isIssued || video.currentTime === time)
    if (time === 0 && hasArrived) {
      acceptSeek()
      return true
    }
    if (!hasKnownDuration(video)) {
      issuedSeek.current = null
      return false
    }
    if (!isSeekable(video, time)) {
      video.pause()
      setProblem(source)
      return false
    }
    setProblem(null)
    if (hasArrived) {
      acceptSeek()
      return true
    }
    if (time > 0 && video.seekable.length === 0) return false
    if (!isIssued) {
      issuedSeek.current = { source, time }
      video.currentTime = time
    }
    return true
  }

  const apply = useEffectEvent(applyPendingSeek)
  useEffect(() => {
    if (!video) return
    const unsubscribe = subscribeMediaEvents(video, events, () => apply())
    const onPlay = () => apply() || video.pause()
    video.addEventListener('play', onPlay)
    return () => {
      unsubscribe()
      video.removeEventListener('play', onPlay)
    }
  }, [video])

  return {
    resumeProblem: problem === source ? problem : null,
    acceptSeek,
    applyPendingSeek,
  }
}

/** Until something is seekable, any position within the duration may still become available. */
function isSeekable({ duration, seekable }: HTMLVideoElement, time: number): boolean {
  if (time > duration) return false
  if (time === 0 || seekable.length === 0) return true
  const ranges = Array.from({ length: seekable.length }, (_, index) => index)
  return ranges.some((index) => seekable.start(index) <= time && time <= seekable.end(index))
}
