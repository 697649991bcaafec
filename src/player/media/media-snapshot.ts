import { getMediaBinding } from './media-bindings'
import type { RemotePlayback } from './player-media'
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
  const { currentTime, duration, paused, ended, volume, muted, playbackRate } = video
  const ready = video.readyState >= HTMLMediaElement.HAVE_METADATA
  return {
    ...{ currentTime, duration, paused, ended, volume, muted, playbackRate },
    ...{ ready, buffering: false },
  }
}

function readRemote(video: HTMLVideoElement, remote: RemotePlayback): MediaSnapshot {
  const snapshot = remote.binding === getMediaBinding(video) ? remote.snapshot : null
  if (!snapshot) {
    const { volume, muted, playbackRate } = video
    return {
      ...{ currentTime: 0, duration: 0, paused: true, ended: false, ready: false },
      ...{ buffering: true, volume, muted, playbackRate },
    }
  }
  const { position, duration, paused, buffering, playbackRate } = snapshot
  const elapsed =
    paused || buffering ? 0 : ((performance.now() - remote.receivedAt) / 1000) * playbackRate
  const { ended, ready, volume, muted } = snapshot
  return {
    ...{ currentTime: Math.min(position + elapsed, duration), duration, paused, ended, ready },
    ...{ buffering, volume, muted, playbackRate },
  }
}
