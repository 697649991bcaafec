/*
 * Holds one value per video element outside React and tells subscribers when it is set.
 * `useRegistryValue` connects a component to it through `useSyncExternalStore`.
 */
import { useCallback, useSyncExternalStore } from 'react'

type Listener = () => void

/** Shares a value per video element between the player's modules. Values are garbage-collected with their element. */
export class ElementRegistry<Value> {
  private readonly values = new WeakMap<HTMLVideoElement, Value>()
  private readonly listeners = new WeakMap<HTMLVideoElement, Set<Listener>>()

  get(video: HTMLVideoElement): Value | null {
    return this.values.get(video) ?? null
  }

  set(video: HTMLVideoElement, value: Value | null): void {
    if (value === null) this.values.delete(video)
    else this.values.set(video, value)
    // Iterates over a copy, so listeners that subscribe or unsubscribe during the call don't
    // change this round.
    for (const listener of [...(this.listeners.get(video) ?? [])]) listener()
  }

  subscribe(video: HTMLVideoElement, listener: Listener): () => void {
    const listeners = this.listeners.get(video) ?? new Set()
    this.listeners.set(video, listeners.add(listener))
    return () => {
      listeners.delete(listener)
      // If an unsubscribe function is called again after a new set has replaced its own, the
      // comparison keeps that newer set.
      if (listeners.size === 0 && this.listeners.get(video) === listeners) {
        this.listeners.delete(video)
      }
    }
  }
}

/** Re-renders only when the selected part changes. */
export function useRegistryValue<Value, Selected>(
  registry: ElementRegistry<Value>,
  video: HTMLVideoElement | null,
  select: (value: Value) => Selected,
): Selected | null {
  // Without a stable function, React would subscribe anew on each render.
  const subscribe = useCallback(
    (listener: Listener) => (video ? registry.subscribe(video, listener) : () => {}),
    [registry, video],
  )
  return useSyncExternalStore(
    subscribe,
    () => {
      const value = video && registry.get(video)
      // Results are compared by identity, so `select` should return an existing part, not build a
      // new object.
      return value && select(value)
    },
    () => null,
  )
}
