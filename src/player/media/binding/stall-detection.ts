import type Hls from 'hls.js'
import { hasFutureData } from '../buffered-data'
import { readMediaSnapshot } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'
import { isAirPlayActive } from './airplay-source'

/** How many seconds a stalled video waits for an idle hls.js, and for a server that sends nothing. */
const stallSeconds = { idleLoader: 3, unresponsiveServer: 10 }
/** In seconds. hls.js ignores smaller gaps between two fragments. */
const nudge = 0.1

interface StallOptions {
  /** Null for a file. */
  stream: Hls | null
  /** Stops the detection. */
  signal: AbortSignal
  /** The server has stopped responding. */
  onServerTimeout: () => void
}

/**
 * Recovers stalled playback. hls.js 1.7.5 sometimes stops loading: after a seek to the very edge of a fragment, which
 * a small seek ahead resolves, and after a change of dub before the first frame.
 */
export function detectStalls(video: HTMLVideoElement, options: StallOptions): void {
  const { stream, signal, onServerTimeout } = options
  /** Stays true when the viewer or a watch room pauses the video meanwhile. */
  let isWaiting = !video.paused
  let secondsWithoutData = 0
  let received = 0

  function check(): void {
    const { readyState, networkState } = video
    if (hasFutureData(video)) isWaiting = false
    const hasNoMetadata =
      readyState === HTMLMediaElement.HAVE_NOTHING &&
      networkState === HTMLMediaElement.NETWORK_LOADING
    // Safari fires no "waiting" for a seek.
    const isSeeking = video.seeking && !video.paused
    const isRemote = getRemotePlayback(video) !== null || isAirPlayActive(video)
    if (isRemote || !(isWaiting || isSeeking || hasNoMetadata)) {
      secondsWithoutData = 0
      return
    }
    const before = received
    const fragments = Object.values(stream?.inFlightFragments ?? {})
    // The element fires "progress" only for whole fragments, which take long on a slow connection.
    received = fragments.reduce((sum, { frag }) => sum + (frag?.stats.loaded ?? 0), 0)
    // Browsers load nothing for a page that was never visible, and continue by themselves when they are online again.
    const receivesNothing = received <= before && !document.hidden && navigator.onLine
    secondsWithoutData = receivesNothing ? secondsWithoutData + 1 : 0
    const isIdle = stream && fragments.every(({ state }) => state !== 'FRAG_LOADING')
    if (secondsWithoutData === stallSeconds.idleLoader && isIdle) {
      if (!hasNoMetadata) video.currentTime += nudge
      else stream.startLoad(readMediaSnapshot(video).expectedTime)
    }
    if (secondsWithoutData === stallSeconds.unresponsiveServer) onServerTimeout()
  }

  const listen = (event: string, act: () => void) => video.addEventListener(event, act, { signal })
  listen('waiting', () => (isWaiting = true))
  listen('progress', () => (secondsWithoutData = 0))
  const timer = setInterval(check, 1000)
  signal.addEventListener('abort', () => clearInterval(timer))
}
