/*
 * Turns the video element's events into React state and feeds the playback clock. Every event
 * leads to one refresh, which reads a snapshot and splits it: rarely changing values go to the
 * state, position and buffer to the clock. Each state carries the source it was read from, so
 * values of a previous source can be held back until the new one reports.
 */
import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import { lacksBufferedData } from '../buffered-data'
import { isMediaBindingCurrent } from '../media-bindings'
import { subscribeMediaEvents } from '../media-events'
import { readMediaSnapshot } from '../media-snapshot'
import { createPlaybackClock } from '../playback-clock'
import { getRemotePlayback } from '../remote-playbacks'

interface MediaStatusInput {
  video: HTMLVideoElement | null
  sourceId: string | undefined
  url: string | undefined
}

/** The state that changes rarely. The playback position has its own clock. */
interface MediaStatus {
  isPlaying: boolean
  isEnded: boolean
  isBuffering: boolean
  volume: number
  muted: boolean
  duration: number
  /** The source that these values belong to. */
  playedSource: string | null
}

/**
 * Volume and mute are left out because they belong to the element and survive a change of source.
 */
const idle = {
  isPlaying: false,
  isEnded: false,
  isBuffering: false,
  duration: 0,
  playedSource: null,
}
const initialStatus: MediaStatus = { ...idle, volume: 1, muted: false }

const events = [
  ...['timeupdate', 'seeked', 'loadedmetadata', 'durationchange', 'play', 'pause'],
  ...['volumechange', 'ended', 'progress'],
]

/** Follows the playback state, both locally and on a cast device. */
export function useMediaStatus({ video, sourceId, url }: MediaStatusInput) {
  // Passed as an initializer, so one clock lasts as long as the component.
  const [clock] = useState(createPlaybackClock)
  const [status, setStatus] = useState(initialStatus)
  // The pair identifies the source: the same URL under another sourceId counts as a different one.
  const source = url === undefined ? null : JSON.stringify([sourceId, url])

  const update = useCallback((change: Partial<MediaStatus>) => {
    setStatus((shown) => {
      const names = Object.keys(change) as (keyof MediaStatus)[]
      // Returning the same object lets React skip the re-render when an event brought nothing new.
      return names.every((name) => shown[name] === change[name]) ? shown : { ...shown, ...change }
    })
  }, [])

  /** Updates the state without waiting for the next event. */
  function refresh(): void {
    if (!video) return
    const isRemote = getRemotePlayback(video) !== null
    const { paused, ended, duration, volume, muted, expectedTime, buffering } =
      readMediaSnapshot(video)
    // Until the element is bound to this source, its position and duration may be those of
    // another; only the sound settings are taken.
    if (!isRemote && !isMediaBindingCurrent(video, sourceId, url)) {
      update({ volume, muted })
      return
    }
    const isPlaying = !paused && !ended
    update({ isPlaying, isEnded: ended, volume, muted, duration, playedSource: source })
    // While playing, the element's "waiting" and "playing" events tell about buffering.
    if (isRemote || !isPlaying) update({ isBuffering: buffering })
    const bufferedPercent = isRemote ? 0 : computeBufferedPercent(video)
    clock.set({ currentTime: expectedTime, bufferedPercent })
  }

  const onMediaEvent = useEffectEvent(refresh)
  // Ignored while casting, where the snapshot supplies the buffering state.
  const showBuffering = useEffectEvent((isBuffering: boolean) => {
    if (!video || getRemotePlayback(video)) return
    if (isMediaBindingCurrent(video, sourceId, url)) update({ isBuffering })
  })
  useEffect(() => {
    if (!video) return
    const unsubscribe = subscribeMediaEvents(video, events, () => onMediaEvent())
    const listening = new AbortController()
    const { signal } = listening
    video.addEventListener('waiting', () => showBuffering(lacksBufferedData(video)), { signal })
    video.addEventListener('playing', () => showBuffering(false), { signal })
    video.addEventListener('canplay', () => showBuffering(false), { signal })
    // Reads the state once at the start, since events from before the subscription are missed.
    onMediaEvent()
    return () => {
      listening.abort()
      unsubscribe()
    }
  }, [video])

  /** For a new source that starts at this position. */
  function resetStatus(currentTime: number): void {
    clock.set({ currentTime, bufferedPercent: 0 })
    update(idle)
    // While casting, the element's own events may not follow, so the device's state is read at
    // once.
    if (video && getRemotePlayback(video)) refresh()
  }

  // The last state may belong to the previous source.
  const isCurrentSource = status.playedSource === source
  // Until a refresh has recorded the new source, it counts as not playing and its duration as 0.
  return {
    ...status,
    isPlaying: status.isPlaying && isCurrentSource,
    duration: isCurrentSource ? status.duration : 0,
    clock,
    refresh,
    resetStatus,
  }
}

function computeBufferedPercent({ duration, buffered }: HTMLVideoElement): number {
  // The duration is NaN before the metadata has loaded and infinite for an unbounded stream.
  if (!Number.isFinite(duration) || duration <= 0 || buffered.length === 0) return 0
  const ends = Array.from({ length: buffered.length }, (_, index) => buffered.end(index))
  // The furthest end counts, gaps included: ranges of 0–60 and 300–420 in a video of 1400 seconds
  // give 420 / 1400 = 30%.
  return (Math.max(...ends) / duration) * 100
}
