import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PendingSeek } from '../../terms/pending-seek'
import type { PlayerMediaSource } from '../../terms/player-media'
import { followMedia } from '../follow-media'
import { isMediaBindingCurrent } from '../media-bindings'
import { hasKnownLength } from '../media-snapshot'
import { getRemotePlayback, useRemoteStatus } from '../remote-playbacks'

interface PlaybackResumeInput {
  video: HTMLVideoElement | null
  source: PlayerMediaSource | null
  sourceId: string | undefined
  pendingSeekRef: PendingSeek
}

/** Moves the video to the position that waits, as soon as it can get there, and lets nothing play before. */
export function usePlaybackResume({
  video,
  source,
  sourceId,
  pendingSeekRef,
}: PlaybackResumeInput) {
  /** Its film doesn't have the place that waits, so the viewer is asked. */
  const [problem, setProblem] = useState<PlayerMediaSource | null>(null)
  /** Where the video was sent. Another source has to be sent there anew. */
  const issued = useRef<{ source: PlayerMediaSource; time: number }>(null)
  const remote = useRemoteStatus(video)

  function acceptSeek(): void {
    issued.current = null
    pendingSeekRef.applied()
    setProblem(null)
  }

  /** Whether the video may play: nothing waits, or the way to it has begun. */
  function applyPendingSeek(): boolean {
    if (video && getRemotePlayback(video)) return false
    const time = pendingSeekRef.current
    if (time === null) return true
    if (!Number.isFinite(time) || time < 0) {
      throw new RangeError('Некорректная сохранённая позиция просмотра')
    }
    if (!video || !source || !isMediaBindingCurrent(video, sourceId, source.src)) return false
    const hasArrived = !video.seeking && video.currentTime === time
    if (time === 0 && hasArrived) {
      acceptSeek()
      return true
    }
    if (!hasKnownLength(video)) return false
    if (!hasPlace(video, time)) {
      video.pause()
      setProblem(source)
      return false
    }
    // On the way to a place that can be reached, nothing is asked any more.
    setProblem(null)
    if (hasArrived) {
      acceptSeek()
      return true
    }
    if (time > 0 && video.seekable.length === 0) return false
    const seek = issued.current
    if (seek?.source !== source || seek.time !== time) {
      issued.current = { source, time }
      video.currentTime = time
    }
    return true
  }

  const apply = useEffectEvent(applyPendingSeek)
  const settle = useEffectEvent((element: HTMLVideoElement) => {
    const seek = issued.current
    if (
      seek?.source === source &&
      seek.time === pendingSeekRef.current &&
      !element.seeking &&
      !getRemotePlayback(element) &&
      isMediaBindingCurrent(element, sourceId, source.src)
    ) {
      acceptSeek()
    }
  })
  useEffect(() => {
    if (!video) return
    const moments = ['loadedmetadata', 'durationchange', 'canplay', 'progress']
    const leave = followMedia(video, moments, () => apply())
    const listening = new AbortController()
    const { signal } = listening
    video.addEventListener('play', () => apply() || video.pause(), { signal })
    video.addEventListener('seeked', () => settle(video), { signal })
    return () => {
      listening.abort()
      leave()
    }
  }, [video])

  return {
    resumeProblem: !remote && problem === source ? problem : null,
    acceptSeek,
    applyPendingSeek,
  }
}

/** As long as nothing can be reached yet, a place within the film's length may still come. */
function hasPlace({ duration, seekable }: HTMLVideoElement, time: number): boolean {
  if (time > duration) return false
  if (time === 0 || seekable.length === 0) return true
  const ranges = Array.from({ length: seekable.length }, (_, index) => index)
  return ranges.some((index) => seekable.start(index) <= time && time <= seekable.end(index))
}
