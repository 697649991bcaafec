export const playerTimings = {
  /** The controls are hidden after this much inactivity. */
  controlsHideMs: 3_000,
  previewRotateMs: 3_000,
  /** How often the position is saved during playback. */
  syncPositionMs: 30_000,
  /** How long the button to skip an opening or ending stays visible. */
  skipButtonVisibleMs: 10_000,
} as const

export const fillerSkipConfig = { fillerSkipButtonSeconds: 10 } as const

export const autoNextTimings = {
  /** The next episode is offered this long before the end. */
  offerSeconds: 30,
  /** The countdown after the end, before the next episode starts. */
  countdownSeconds: 5,
} as const
