export const playerTimings = {
  /** The controls go this long after the last movement. */
  controlsHideMs: 3_000,
  previewRotateMs: 3_000,
  /** How often the place in an episode is saved while it plays. */
  syncPositionMs: 30_000,
  /** How long one can skip an opening or ending with the button. */
  skipButtonVisibleMs: 10_000,
} as const

export const fillerSkipConfig = { fillerSkipButtonSeconds: 10 } as const
