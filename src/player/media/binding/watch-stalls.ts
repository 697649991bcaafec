import type Hls from 'hls.js'
import { lacksData } from '../lacks-data'
import { readMediaSnapshot } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'
import { playsOverAirPlay } from './airplay-source'

/** In seconds in which a film that lacks data gets none. */
const patience = { beforeLoadingAnew: 5, withHost: 10 }

interface StallOptions {
  /** Null while a file plays. */
  stream: Hls | null
  /** Ends the watch. */
  signal: AbortSignal
  /** The host counts as gone. */
  onGone: () => void
}

/**
 * Looks after a film that has nothing to play. A stream begins to load anew before its host counts as gone, since now and
 * then the HLS library (1.7.5) loads nothing more: after another dub was chosen before the first picture, or after a jump
 * back into the last picture of the first piece.
 */
export function watchStalls(video: HTMLVideoElement, options: StallOptions): void {
  const { stream, signal, onGone } = options
  /** It goes on waiting when the viewer, or a room, stops it meanwhile. */
  let isWaiting = !video.paused
  let silence = 0
  let received = 0

  function look(): void {
    const { readyState, networkState } = video
    if (readyState >= HTMLMediaElement.HAVE_FUTURE_DATA || !lacksData(video)) isWaiting = false
    const hasNoHead =
      readyState === HTMLMediaElement.HAVE_NOTHING &&
      networkState === HTMLMediaElement.NETWORK_LOADING
    const isElsewhere = getRemotePlayback(video) !== null || playsOverAirPlay(video)
    if (isElsewhere || !(isWaiting || hasNoHead)) {
      silence = 0
      return
    }
    const before = received
    received = stream ? countReceived(stream) : 0
    // Browsers load nothing for a page that was never looked at, and go on by themselves once a lost line is back.
    const isSilent = received <= before && !document.hidden && navigator.onLine
    silence = isSilent ? silence + 1 : 0
    if (silence === patience.beforeLoadingAnew) {
      stream?.startLoad(readMediaSnapshot(video).expectedTime)
    }
    if (silence === patience.withHost) onGone()
  }

  const listen = (event: string, act: () => void) => video.addEventListener(event, act, { signal })
  listen('waiting', () => (isWaiting = true))
  for (const event of ['progress', 'seeking']) listen(event, () => (silence = 0))
  const timer = setInterval(look, 1000)
  signal.addEventListener('abort', () => clearInterval(timer))
}

/** The element hears only of whole pieces of a stream, and on a slow line one of them takes long. */
function countReceived({ inFlightFragments: { main, audio } }: Hls): number {
  return (main.frag?.stats.loaded ?? 0) + (audio?.frag?.stats.loaded ?? 0)
}
