import type { RemotePlayback } from '../common/player-media'
import { ElementRegistry, useRegistryValue } from './element-registry'

const remotePlaybacks = new ElementRegistry<RemotePlayback>()

/** The cast device that plays in place of the element, if any. */
export function getRemotePlayback(video: HTMLVideoElement): RemotePlayback | null {
  return remotePlaybacks.get(video)
}

export function setRemotePlayback(video: HTMLVideoElement, remote: RemotePlayback | null): void {
  remotePlaybacks.set(video, remote)
}

export function subscribeRemotePlayback(video: HTMLVideoElement, listener: () => void): () => void {
  return remotePlaybacks.subscribe(video, listener)
}

/** Whether the cast device still loads; null for local playback. */
export function useRemoteStatus(video: HTMLVideoElement | null): 'loading' | 'ready' | null {
  return useRegistryValue(remotePlaybacks, video, ({ binding, snapshot }) =>
    binding && !snapshot?.ready ? 'loading' : 'ready',
  )
}
