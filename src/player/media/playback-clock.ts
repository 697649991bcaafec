import { useSyncExternalStore } from 'react'

interface PlaybackTime {
  currentTime: number
  bufferedPercent: number
}

/**
 * The playback position. It changes several times a second, so it isn't React state: only components that use it
 * subscribe to it, and re-render.
 */
export interface PlaybackClock {
  read: () => PlaybackTime
  subscribe: (listener: () => void) => () => void
}

interface SettableClock extends PlaybackClock {
  set: (time: Partial<PlaybackTime>) => void
}

export function createPlaybackClock(): SettableClock {
  let time: PlaybackTime = { currentTime: 0, bufferedPercent: 0 }
  const listeners = new Set<() => void>()
  return {
    read: () => time,
    subscribe(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    set(change) {
      const next = { ...time, ...change }
      const hasChanged =
        next.currentTime !== time.currentTime || next.bufferedPercent !== time.bufferedPercent
      if (!hasChanged) return
      time = next
      for (const listener of [...listeners]) listener()
    },
  }
}

/** A constant clock, for a held frame. */
export function clockStoppedAt(currentTime: number): SettableClock {
  const clock = createPlaybackClock()
  clock.set({ currentTime })
  return clock
}

/**
 * Re-renders only when the selected value changes, so select as coarsely as possible: a whole second, or whether an
 * opening plays. The value has to be a primitive.
 */
export function usePlaybackTime<Value extends number | string | boolean | null>(
  clock: PlaybackClock,
  select: (time: PlaybackTime) => Value,
): Value {
  const read = () => select(clock.read())
  return useSyncExternalStore(clock.subscribe, read, read)
}
