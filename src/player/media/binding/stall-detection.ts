import type Hls from 'hls.js'
import { lacksBufferedData } from '../buffered-data'
import { readMediaSnapshot } from '../media-snapshot'
import { getRemotePlayback } from '../remote-playbacks'
import { isAirPlayActive } from './airplay-source'

/** How many seconds a film that lacks data bears a stream that asks for none, and a host that sends none. */
const stallSeconds = { idleLoader: 3, unresponsiveServer: 10 }
/** In seconds: as much as may lack between two pieces of a stream before the HLS library sees a gap. */
const nudge = 0.1

interface StallOptions {
  /** Null while a file plays. */
  stream: Hls | null
  /** Ends the watch. */
  signal: AbortSignal
  /** The host counts as gone. */
  onServerTimeout: () => void
}

/**
 * Looks after a film that has nothing to play. Now and then the HLS library (1.7.5) asks for nothing more: after a jump to
 * the very edge of a piece, which a small step ahead undoes, and after another dub was chosen before the first picture.
 */
export function detectStalls(video: HTMLVideoElement, options: StallOptions): void {
  const { stream, signal, onServerTimeout } = options
  /** It goes on waiting when the viewer, or a room, stops it meanwhile. */
  let isWaiting = !video.paused
  let secondsWithoutData = 0
  let received = 0

  function check(): void {
    const { readyState, networkState } = video
    if (readyState >= HTMLMediaElement.HAVE_FUTURE_DATA || !lacksBufferedData(video))
      isWaiting = false
    const hasNoMetadata =
      readyState === HTMLMediaElement.HAVE_NOTHING &&
      networkState === HTMLMediaElement.NETWORK_LOADING
    const isRemote = getRemotePlayback(video) !== null || isAirPlayActive(video)
    if (isRemote || !(isWaiting || hasNoMetadata)) {
      secondsWithoutData = 0
      return
    }
    const before = received
    const fragments = Object.values(stream?.inFlightFragments ?? {})
    // The element hears only of whole pieces, and on a slow line one of them takes long.
    received = fragments.reduce((sum, { frag }) => sum + (frag?.stats.loaded ?? 0), 0)
    // Browsers load nothing for a page that was never looked at, and go on by themselves once a lost line is back.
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
