import type { MediaBinding } from '../shared/player-media'
import { ElementRegistry, useRegistryValue } from './element-registry'

const bindings = new ElementRegistry<MediaBinding>()

/** Says what the element plays from now on. Returns what takes it back, unless a newer binding has come. */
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

/** The listener hears of the present binding at once, and of every other one later. */
export function subscribeMediaBinding(
  video: HTMLVideoElement,
  listener: (binding: MediaBinding | null) => void,
): () => void {
  const unsubscribe = bindings.subscribe(video, () => listener(bindings.get(video)))
  listener(bindings.get(video))
  return unsubscribe
}

/** Whether the element still plays this source. Events of an earlier one come late. */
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
