import type { RemotePlayback } from '../terms/player-media'
import { ElementRegistry } from './element-registry'
import { getMediaBinding } from './media-bindings'
import { getRemotePlayback } from './remote-playbacks'

/** What a video does at this moment, here or on a television. */
export interface MediaSnapshot {
  /** The place that was really reached: what is saved and reported. */
  currentTime: number
  /** Where it will be once it has done everything that it was asked: what the next step goes on from. */
  expectedTime: number
  duration: number
  paused: boolean
  ended: boolean
  /** Its length is known, so it can be steered. */
  ready: boolean
  buffering: boolean
  volume: number
  muted: boolean
  playbackRate: number
}

const askedPlaces = new ElementRegistry<() => number | null>()

/**
 * A watch room moves a video only after its server has answered. `read` gives the place that it was asked for last;
 * null when it has answered. Returns what takes it back.
 */
export function registerAskedPlace(video: HTMLVideoElement, read: () => number | null): () => void {
  askedPlaces.set(video, read)
  return () => askedPlaces.set(video, null)
}

export function readMediaSnapshot(video: HTMLVideoElement): MediaSnapshot {
  const remote = getRemotePlayback(video)
  const snapshot = remote ? readRemote(video, remote) : readElement(video)
  const asked = askedPlaces.get(video)?.() ?? null
  return asked === null ? snapshot : { ...snapshot, expectedTime: asked }
}

function readElement(video: HTMLVideoElement): MediaSnapshot {
  const { currentTime, duration } = video
  const waiting = getMediaBinding(video)?.getPosition() ?? currentTime
  return {
    currentTime,
    // No film gets to a place behind its end.
    expectedTime: waiting > duration ? currentTime : waiting,
    duration,
    paused: video.paused,
    ended: video.ended,
    ready: video.readyState >= HTMLMediaElement.HAVE_METADATA,
    buffering: false,
    ...soundAndRate(video),
  }
}

/** Until the television says what it does, the video waits at the start. */
const notYetKnown = {
  currentTime: 0,
  expectedTime: 0,
  duration: 0,
  paused: true,
  ended: false,
  ready: false,
  buffering: true,
}

function readRemote(video: HTMLVideoElement, remote: RemotePlayback): MediaSnapshot {
  const snapshot = remote.binding === getMediaBinding(video) ? remote.snapshot : null
  if (!snapshot) return { ...notYetKnown, ...soundAndRate(video) }
  const { position, duration, paused, buffering, playbackRate } = snapshot
  const elapsed =
    paused || buffering ? 0 : ((performance.now() - remote.receivedAt) / 1000) * playbackRate
  const currentTime = Math.min(position + elapsed, duration)
  return { ...snapshot, currentTime, expectedTime: remote.getPendingPosition() ?? currentTime }
}

const soundAndRate = ({ volume, muted, playbackRate }: HTMLVideoElement) => ({
  volume,
  muted,
  playbackRate,
})
