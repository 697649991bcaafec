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

export const autoNextTimings = {
  /** The next episode is offered this long before the end of one. */
  offerSeconds: 30,
  /** How long one can still stay after the end, before the next episode begins by itself. */
  countdownSeconds: 5,
} as const
