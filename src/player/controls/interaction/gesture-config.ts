export const gestureConfig = {
  /** The longest delay between the taps of a double tap. A single tap at the side waits for it. */
  doubleTapWindowMs: 300,
  fastForwardHoldMs: 450,
  fastForwardRate: 2,
  /** How far a finger may move and still tap. */
  tapSlopPx: 16,
  seekStepSeconds: 10,
  volumeStep: 0.1,
  /** The width of each side zone, as a fraction of the video. */
  sideZoneWidth: 0.3,
} as const

export type TapZone = 'left' | 'center' | 'right'

/** `fraction` is the horizontal position, from 0 at the left edge to 1. */
export function tapZone(fraction: number): TapZone {
  if (fraction < gestureConfig.sideZoneWidth) return 'left'
  return fraction > 1 - gestureConfig.sideZoneWidth ? 'right' : 'center'
}
