import type { RemotePlayback } from '../shared/player-media'
import { ElementRegistry, useRegistryValue } from './element-registry'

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

/** Whether a television has yet to load what it is given; null while the video plays here. */
export function useRemoteStatus(video: HTMLVideoElement | null): 'loading' | 'ready' | null {
  return useRegistryValue(remotePlaybacks, video, ({ binding, snapshot }) =>
    binding && !snapshot?.ready ? 'loading' : 'ready',
  )
}
