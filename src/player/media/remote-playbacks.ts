import { ElementRegistry, useRegistered } from './element-registry'
import type { RemotePlayback } from './player-media'

const remotePlaybacks = new ElementRegistry<RemotePlayback>()

/** The television that plays in the element's place, if there is one. */
export function getRemotePlayback(video: HTMLVideoElement): RemotePlayback | null {
  return remotePlaybacks.get(video)
}

export function setRemotePlayback(video: HTMLVideoElement, remote: RemotePlayback | null): void {
  remotePlaybacks.set(video, remote)
}

export function subscribeRemotePlayback(video: HTMLVideoElement, listener: () => void): () => void {
  return remotePlaybacks.subscribe(video, listener)
}

export function useRemotePlayback(video: HTMLVideoElement | null): RemotePlayback | null {
  return useRegistered(remotePlaybacks, video)
}
