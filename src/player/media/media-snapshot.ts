import type { RemotePlayback } from '../shared/player-media'
import { ElementRegistry } from './element-registry'
import { getMediaBinding } from './media-bindings'
import { getRemotePlayback } from './remote-playbacks'

/** What a video does at this moment, here or on a television. */
export interface MediaSnapshot {
  /** The place that was really reached: what is saved and reported. */
  currentTime: number
  /** Where it will be once it has done everything that it was asked: what the next step goes on from. */
  expectedTime: number
  /** 0 as long as it isn't known. */
  duration: number
  paused: boolean
  ended: boolean
  /** Some of it has been played: it wasn't only looked at. */
  played: boolean
  /** What the viewer has asked for last. A television that plays may have yet to begin. */
  isPlayRequested: boolean
  /** Its length is known, and it can be moved. */
  ready: boolean
  seeking: boolean
  buffering: boolean
  volume: number
  muted: boolean
  playbackRate: number
  /** How many commands a television has carried out: each may have moved the film. Null while it plays here. */
  commandRevision: number | null
}

const requestedPositions = new ElementRegistry<() => number | null>()

/**
 * A watch room moves a video only after its server has answered. `read` gives the place that it was asked for last;
 * null when it has answered. Returns what takes it back.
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
    // No film gets to a place behind its end.
    expectedTime: pendingPosition > duration ? currentTime : pendingPosition,
    // A stream's playlist tells the length before there is anything to play.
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

/** Until the television says what it does, the video waits at the start. */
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
