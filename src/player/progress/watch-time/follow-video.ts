import type { WatchProgressEvent } from '@/shared/contracts/watch-sessions.contract'
import { readMediaSnapshot } from '../../media/media-snapshot'
import { getRemotePlayback, subscribeRemotePlayback } from '../../media/remote-playbacks'
import type { WatchProgressQueue } from './watch-progress-queue'

/** Tells the queue of everything that happens to the video, here or on a television. Returns what ends it. */
export function followVideo(video: HTMLVideoElement, queue: WatchProgressQueue): () => void {
  const listening = new AbortController()
  const { signal } = listening
  /** What happens to the element itself is no news while a television plays. */
  const on = (event: string, act: () => void) =>
    video.addEventListener(event, () => getRemotePlayback(video) || act(), { signal })
  const playUnlessStopped = () => {
    if (!video.paused && !video.ended) queue.send('play')
  }

  on('play', () => queue.send('play'))
  on('playing', () => queue.send('play'))
  on('loadedmetadata', playUnlessStopped)
  on('durationchange', playUnlessStopped)
  on('timeupdate', () => video.seeking || queue.capture())
  on('pause', () => queue.send('pause'))
  on('seeking', () => queue.send('seek', false))
  on('seeked', () => queue.send('seek'))
  on('ratechange', () => queue.send('rate_change'))
  on('ended', () => queue.send('end'))
  window.addEventListener('pagehide', queue.flush, { signal })
  window.addEventListener('pageshow', () => queue.send(isStopped(video) ? 'pause' : 'play'), {
    signal,
  })
  const leaveRemote = subscribeRemotePlayback(video, followRemote(video, queue))
  playUnlessStopped()
  return () => {
    listening.abort()
    leaveRemote()
  }
}

function isStopped(video: HTMLVideoElement): boolean {
  const { paused, ended } = readMediaSnapshot(video)
  return paused || ended
}

/** A television says how things are now and then; only what has changed is told. */
function followRemote(video: HTMLVideoElement, queue: WatchProgressQueue): () => void {
  let seenState: WatchProgressEvent | undefined
  let seenRevision: number | undefined
  return () => {
    const { ready, ended, paused, buffering } = readMediaSnapshot(video)
    if (!ready) return
    const state = ended ? 'end' : paused || buffering ? 'pause' : 'play'
    const revision = getRemotePlayback(video)?.snapshot?.commandRevision
    const commanded = revision !== seenRevision
    const changed = state !== seenState
    seenRevision = revision
    seenState = state
    if (commanded) queue.send('resync')
    else if (changed) queue.send(state)
    else queue.capture()
  }
}
