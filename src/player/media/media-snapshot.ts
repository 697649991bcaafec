import type { RemotePlayback } from '../common/player-media'
import { ElementRegistry } from './element-registry'
import { getMediaBinding } from './media-bindings'
import { getRemotePlayback } from './remote-playbacks'

/** The current state of a video, played locally or on a cast device. */
export interface MediaSnapshot {
  /** The position that was really reached. This one is saved and reported. */
  currentTime: number
  /** The position after all pending seeks. Relative seeks start from here. */
  expectedTime: number
  /** 0 until it is known. */
  duration: number
  paused: boolean
  ended: boolean
  /** Whether any of it has been played. */
  played: boolean
  /** The viewer's last command. A cast device may not have started yet. */
  isPlayRequested: boolean
  /** The duration is known, and the video is seekable. */
  ready: boolean
  seeking: boolean
  buffering: boolean
  volume: number
  muted: boolean
  playbackRate: number
  /** How many commands the cast device has executed; each may have been a seek. Null for local playback. */
  commandRevision: number | null
}

const requestedPositions = new ElementRegistry<() => number | null>()

/**
 * Watch rooms seek only after the server's response. `read` returns the requested position, or null after the
 * response. Returns a function that unregisters it.
 */
export function registerRequestedPosition(
  video: HTMLVideoElement,
  read: () => number | null,
): () => void {
  requestedPositions.set(video, read)
  return () => requestedPositions.set(video, null)
}

export function readMediaSnapshot(video: HTMLVideoElement): MediaSnapshot {
  const remote = getRemotePlayback(video)
  const snapshot = remote ? readRemote(video, remote) : readElement(video)
  const requestedPosition = requestedPositions.get(video)?.() ?? null
  return requestedPosition === null ? snapshot : { ...snapshot, expectedTime: requestedPosition }
}

function readElement(video: HTMLVideoElement): MediaSnapshot {
  const { currentTime, duration, paused, ended, seeking } = video
  const pendingPosition = getMediaBinding(video)?.getPosition() ?? currentTime
  return {
    currentTime,
    // A pending seek beyond the end can't be executed.
    expectedTime: pendingPosition > duration ? currentTime : pendingPosition,
    // An HLS manifest tells the duration before there is anything to play.
    duration: hasKnownDuration(video) ? duration : 0,
    paused,
    ended,
    played: hasPlayed(video),
    isPlayRequested: !paused,
    ready: hasKnownDuration(video) && video.seekable.length > 0,
    seeking,
    buffering: false,
    commandRevision: null,
    ...volumeAndRate(video),
  }
}

export function hasKnownDuration({ readyState, duration }: HTMLVideoElement): boolean {
  return readyState >= HTMLMediaElement.HAVE_METADATA && Number.isFinite(duration) && duration > 0
}

function hasPlayed({ played }: HTMLVideoElement): boolean {
  const ranges = Array.from({ length: played.length }, (_, index) => index)
  return ranges.some((range) => played.end(range) > played.start(range))
}

/** The state until the cast device has reported its own. */
const loadingSnapshot = {
  currentTime: 0,
  expectedTime: 0,
  duration: 0,
  paused: true,
  ended: false,
  played: false,
  ready: false,
  seeking: false,
  buffering: true,
  commandRevision: null,
}

function readRemote(video: HTMLVideoElement, remote: RemotePlayback): MediaSnapshot {
  const snapshot = remote.binding === getMediaBinding(video) ? remote.snapshot : null
  if (!snapshot)
    return { ...loadingSnapshot, isPlayRequested: remote.playing, ...volumeAndRate(video) }
  const { position, duration, paused, ended, buffering, playbackRate } = snapshot
  const elapsed =
    paused || buffering ? 0 : ((performance.now() - remote.receivedAt) / 1000) * playbackRate
  const currentTime = Math.min(position + elapsed, duration)
  return {
    ...snapshot,
    currentTime,
    expectedTime: remote.getPendingPosition() ?? currentTime,
    isPlayRequested: remote.playing && !ended,
    seeking: false,
  }
}

const volumeAndRate = ({ volume, muted, playbackRate }: HTMLVideoElement) => ({
  volume,
  muted,
  playbackRate,
})
