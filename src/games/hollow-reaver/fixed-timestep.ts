import { GamePolicy } from '@/shared/contracts/tables/game-policy'

export const STEP_SECONDS = 1 / GamePolicy.framesPerSecond
const maxFrameSeconds = 0.1
const maxSteps = 6

/** Converts the browser's frames into steps of equal length. A slow browser slows the game down. */
export class FixedTimestep {
  private lastFrame: number | undefined
  private accumulator = 0

  /** The next frame starts from zero, however long ago the last one was. */
  restart(): void {
    this.lastFrame = undefined
    this.accumulator = 0
  }

  /** Discards the time that no step has used yet. */
  drain(): void {
    this.accumulator = 0
  }

  /** The time and steps to catch up with at `time`, in milliseconds. */
  advance(time: number): { elapsed: number; steps: number } {
    const elapsed = Math.min(maxFrameSeconds, (time - (this.lastFrame ?? time)) / 1000)
    this.lastFrame = time
    this.accumulator += elapsed
    let steps = 0
    while (this.accumulator >= STEP_SECONDS && steps < maxSteps) {
      this.accumulator -= STEP_SECONDS
      steps += 1
    }
    return { elapsed, steps }
  }
}
