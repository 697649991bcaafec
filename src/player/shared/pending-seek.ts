/** The place that a video has yet to be moved to, in seconds; null once it is there. */
export interface PendingSeek {
  readonly current: number | null
  /** The video has to go there before it plays; null for wherever it begins by itself. */
  resumeAt: (seconds: number | null) => void
  /** The video loads anew and goes on from here, unless it was still on its way to another place. */
  restore: (seconds: number) => void
  /** The video has got there. */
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
