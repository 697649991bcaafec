import type { MediaBinding } from '../common/player-media'
import { ElementRegistry, useRegistryValue } from './element-registry'

const bindings = new ElementRegistry<MediaBinding>()

/** Sets the element's current source. The returned function removes it, unless a newer binding has replaced it. */
export function registerMediaBinding(
  video: HTMLVideoElement,
  fields: Omit<MediaBinding, 'url'>,
): () => void {
  const binding = { ...fields, url: fields.source.src }
  bindings.set(video, binding)
  return () => {
    if (bindings.get(video) === binding) bindings.set(video, null)
  }
}

export function getMediaBinding(video: HTMLVideoElement): MediaBinding | null {
  return bindings.get(video)
}

/** Calls the listener immediately, and again for each new binding. */
export function subscribeMediaBinding(
  video: HTMLVideoElement,
  listener: (binding: MediaBinding | null) => void,
): () => void {
  const unsubscribe = bindings.subscribe(video, () => listener(bindings.get(video)))
  listener(bindings.get(video))
  return unsubscribe
}

/** Whether the element still plays this source. Events of an earlier source may arrive late. */
export function isMediaBindingCurrent(
  video: HTMLVideoElement,
  sourceId: string | undefined,
  url: string | undefined,
): boolean {
  const binding = bindings.get(video)
  return binding !== null && binding.sourceId === sourceId && binding.url === url
}

export function useMediaBinding(video: HTMLVideoElement | null): MediaBinding | null {
  return useRegistryValue(bindings, video, (binding) => binding)
}
