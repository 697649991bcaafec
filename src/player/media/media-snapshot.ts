import type { RemotePlayback } from '../terms/player-media'
import { getMediaBinding } from './media-bindings'
import { getRemotePlayback } from './remote-playbacks'

/** What a video does at this moment, here or on a television. */
export interface MediaSnapshot {
  currentTime: number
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

export function readMediaSnapshot(video: HTMLVideoElement): MediaSnapshot {
  const remote = getRemotePlayback(video)
  if (remote) return readRemote(video, remote)
  return {
    currentTime: video.currentTime,
    duration: video.duration,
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
  return { ...snapshot, currentTime: Math.min(position + elapsed, duration) }
}

const soundAndRate = ({ volume, muted, playbackRate }: HTMLVideoElement) => ({
  volume,
  muted,
  playbackRate,
})
