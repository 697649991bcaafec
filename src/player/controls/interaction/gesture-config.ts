export const gestureConfig = {
  /** Two taps within this time are a double one, so a single tap at the side waits for it. */
  doubleTapWindowMs: 300,
  fastForwardHoldMs: 450,
  fastForwardRate: 2,
  /** How far a finger may stray and still tap. */
  tapSlopPx: 16,
  seekStepSeconds: 10,
  volumeStep: 0.1,
  /** How much of the picture's width each side takes. */
  sideZoneWidth: 0.3,
} as const

export type TapZone = 'left' | 'center' | 'right'

/** `fraction` counts from the picture's left edge. */
export function tapZone(fraction: number): TapZone {
  if (fraction < gestureConfig.sideZoneWidth) return 'left'
  return fraction > 1 - gestureConfig.sideZoneWidth ? 'right' : 'center'
}
