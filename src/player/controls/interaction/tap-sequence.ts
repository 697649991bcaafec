import { gestureConfig, type TapZone } from './gesture-config'

export interface Tap {
  zone: TapZone
  pointerType: string
  /** The event's timestamp in milliseconds. */
  time: number
}

interface TapActions {
  /** Runs when no second tap follows. */
  single: (tap: Tap) => void
  /** Runs for a double tap. */
  double: (tap: Tap) => void
}

/** Distinguishes double taps from two single ones. */
export class TapSequence {
  private last: Tap | null = null
  private pending: (() => void) | null = null
  private timer: ReturnType<typeof setTimeout> | undefined

  /** With `waits`, a single mouse click is delayed as well until it can't become a double click. */
  add(tap: Tap, { single, double }: TapActions, waits: boolean): void {
    const { last, pending } = this
    this.clear()
    const isMouse = tap.pointerType === 'mouse'
    if (last && isDouble(last, tap)) {
      // The first click has already acted, so the second one undoes it.
      if (isMouse && !pending) single(tap)
      double(tap)
      return
    }
    pending?.()
    this.last = tap
    if (isMouse ? !waits : tap.zone === 'center') {
      single(tap)
      return
    }
    this.pending = () => single(tap)
    this.timer = setTimeout(() => {
      const act = this.pending
      this.pending = null
      act?.()
    }, gestureConfig.doubleTapWindowMs)
  }

  clear(): void {
    clearTimeout(this.timer)
    this.last = null
    this.pending = null
  }
}

function isDouble(last: Tap, { zone, pointerType, time }: Tap): boolean {
  return (
    time - last.time <= gestureConfig.doubleTapWindowMs &&
    pointerType === last.pointerType &&
    (pointerType === 'mouse' || (zone !== 'center' && zone === last.zone))
  )
}
