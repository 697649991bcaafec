import { useEffect, useRef } from 'react'
import type { PlaybackPosition } from '@/shared/contracts/playback-positions.contract'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { PendingSeek } from '../../common/pending-seek'
import { playerSelectionKey } from '../../common/player-selection'
import { playerTimings } from '../../common/player-timings'
import { hasUserActivation } from '../../common/user-activation'
import { isMediaBindingCurrent } from '../../media/media-bindings'
import { subscribeMediaEvents } from '../../media/media-events'
import { readMediaSnapshot } from '../../media/media-snapshot'
import type { PlaybackPositionStore } from './use-playback-position-store'

interface PositionCaptureOptions {
  video: HTMLVideoElement | null
  /** While a seek is pending, the video's own position is ignored. */
  pendingSeekRef: PendingSeek
  /** The URL of the bound media. */
  mediaUrl: string | undefined
  /** The current episode, and its token for the server. */
  selection: PlayerSelection | null
  sourceToken: string | undefined
  onStart: PlaybackPositionStore['start']
  save: PlaybackPositionStore['save']
  onCapture: PlaybackPositionStore['capture']
}

/** Tracks the playback position, and saves it on pause, on seeks, when the page is hidden, and at intervals. */
export function usePlaybackPositionCapture(options: PositionCaptureOptions): void {
  const { video, pendingSeekRef, mediaUrl, sourceToken, onStart, save, onCapture } = options
  const { source_id, season_number, episode_number } = options.selection ?? {}
  /** The last episode that has been played. Episodes that were only opened aren't saved. */
  const played = useRef<string>(undefined)

  useEffect(() => {
    if (!video || !mediaUrl || !source_id || !season_number || !episode_number || !sourceToken) {
      return
    }
    const element = video
    const episode = { source_id, season_number, episode_number }
    const episodeKey = playerSelectionKey(episode)
    let pending: PlaybackPosition | undefined
    let last = readMediaSnapshot(element)

    function capturePosition(): void {
      if (pendingSeekRef.current !== null) return
      if (!isMediaBindingCurrent(element, episode.source_id, mediaUrl)) return
      const { ready, currentTime, duration, ended, played: hasPlayed } = readMediaSnapshot(element)
      if (!ready || !Number.isFinite(currentTime) || currentTime < 0) return
      // An ended video starts over, in another dub as well.
      onCapture({ ...episode, current_time_seconds: ended ? 0 : currentTime })
      if (hasPlayed) played.current = episodeKey
      if (played.current !== episodeKey) return
      pending = {
        ...episode,
        current_time_seconds: currentTime,
        is_finished: ended,
        duration_seconds: duration,
      }
    }

    function flush(): void {
      if (pending && pendingSeekRef.current === null) save(pending, sourceToken as string)
    }

    function captureAndFlush(): void {
      capturePosition()
      flush()
    }

    function handleMediaEvent(): void {
      const now = readMediaSnapshot(element)
      const { paused, ended } = last
      last = now
      capturePosition()
      // The next episode and watch rooms start videos automatically; only the viewer's own start counts.
      if (paused && !now.paused && hasUserActivation()) onStart()
      if ((now.paused && !paused) || (now.ended && !ended)) flush()
    }

    const unsubscribe = subscribeMediaEvents(
      element,
      ['play', 'timeupdate', 'seeking', 'pause', 'ended'],
      handleMediaEvent,
    )
    const listening = new AbortController()
    const { signal } = listening
    element.addEventListener('seeked', captureAndFlush, { signal })
    window.addEventListener('pagehide', captureAndFlush, { signal })
    document.addEventListener(
      'visibilitychange',
      () => document.visibilityState === 'hidden' && captureAndFlush(),
      { signal },
    )
    const timer = setInterval(() => last.paused || captureAndFlush(), playerTimings.syncPositionMs)
    return () => {
      listening.abort()
      unsubscribe()
      clearInterval(timer)
      flush()
    }
  }, [
    video,
    pendingSeekRef,
    mediaUrl,
    source_id,
    season_number,
    episode_number,
    sourceToken,
    onStart,
    save,
    onCapture,
  ])
}
