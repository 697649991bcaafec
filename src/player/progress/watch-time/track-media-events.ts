/*
 * Turns media events into messages for the watch progress queue. State events lead to a fresh
 * snapshot that is compared with the previous one, so one event gives at most one message. Time
 * updates, seeks and page events have listeners of their own.
 */
import { subscribeMediaEvents } from '../../media/media-events'
import { readMediaSnapshot } from '../../media/media-snapshot'
import type { WatchProgressQueue } from './watch-progress-queue'

const events = [
  ...['loadedmetadata', 'durationchange', 'play', 'playing'],
  ...['pause', 'ended', 'ratechange'],
]

/** Reports the video's events to the queue, for local playback and casting. Returns a cleanup function. */
export function trackMediaEvents(video: HTMLVideoElement, queue: WatchProgressQueue): () => void {
  let last = readMediaSnapshot(video)

  /** The queue ignores repeated states. */
  function sendChange(): void {
    const now = readMediaSnapshot(video)
    if (!now.ready) return
    const { ended, playbackRate, commandRevision } = last
    // Stored only once the media is ready, so an unready snapshot never becomes the basis of
    // comparison.
    last = now
    // The order sets the priority: if the revision goes from 0 to 1 while the rate goes from 2 to
    // 1, only a resync is sent.
    if (now.commandRevision !== commandRevision) queue.send('resync')
    else if (now.playbackRate !== playbackRate) queue.send('rate_change')
    else if (now.ended && !ended) queue.send('end')
    else queue.send(now.paused || now.buffering ? 'pause' : 'play')
  }

  const unsubscribe = subscribeMediaEvents(video, events, sendChange)
  const listening = new AbortController()
  const { signal } = listening
  // Nothing is captured during a seek, so the last captured position stays the one before the
  // jump.
  video.addEventListener('timeupdate', () => video.seeking || queue.capture(), { signal })
  video.addEventListener('seeking', () => queue.send('seek', false), { signal })
  video.addEventListener('seeked', () => queue.send('seek'), { signal })
  window.addEventListener('pagehide', queue.flush, { signal })
  window.addEventListener('pageshow', sendChange, { signal })
  // Covers a video that was already playing before the listeners were added.
  sendChange()
  return () => {
    listening.abort()
    unsubscribe()
  }
}
