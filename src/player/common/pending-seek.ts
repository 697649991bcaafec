/** The position to seek to before playback, in seconds; null once it is reached. */
export interface PendingSeek {
  readonly current: number | null
  /** Sets the position; null to start wherever the video does. */
  resumeAt: (seconds: number | null) => void
  /** Continues here after a reload, unless another seek is still pending. */
  restore: (seconds: number) => void
  /** The seek is done. */
  applied: () => void
}

export function createPendingSeek(): PendingSeek {
  let position: number | null = null
  return {
    get current() {
      return position
    },
    resumeAt(seconds) {
      position = seconds
    },
    restore(seconds) {
      position ??= seconds
    },
    applied() {
      position = null
    },
  }
}
