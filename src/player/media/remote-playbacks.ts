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

/** How far a television is with the video; null while it plays here. What time it is there, its clock says. */
export function useRemoteStatus(video: HTMLVideoElement | null): 'loading' | 'ready' | null {
  return useRegistered(remotePlaybacks, video, ({ snapshot }) =>
    snapshot?.ready ? 'ready' : 'loading',
  )
}
