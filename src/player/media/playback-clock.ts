import { useSyncExternalStore } from 'react'

interface PlaybackTime {
  currentTime: number
  bufferedPercent: number
}

/**
 * Where a video is. It moves several times a second, so the player's state leaves it out: only what
 * shows or follows the time reads it here, and is drawn again.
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

/** A clock that stands, for a picture that is held. */
export function clockStoppedAt(currentTime: number): SettableClock {
  const clock = createPlaybackClock()
  clock.set({ currentTime })
  return clock
}

/**
 * What `select` makes of the time. Draws again only when that changes, so let it be as coarse as it can:
 * a whole second, or whether an opening runs. It has to give a number, a text, a truth or null.
 */
export function usePlaybackTime<Value extends number | string | boolean | null>(
  clock: PlaybackClock,
  select: (time: PlaybackTime) => Value,
): Value {
  const read = () => select(clock.read())
  return useSyncExternalStore(clock.subscribe, read, read)
}
