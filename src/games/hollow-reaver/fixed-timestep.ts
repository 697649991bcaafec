import { GamePolicy } from '@/shared/contracts/tables/game-policy'

export const STEP_SECONDS = 1 / GamePolicy.framesPerSecond
const longestFrame = 0.1
const mostSteps = 6

/** Turns the browser's frames into steps of equal length. A slow browser slows the game down. */
export class FixedTimestep {
  private last: number | undefined
  private accumulator = 0

  /** The next frame begins anew, however long ago the last one was. */
  restart(): void {
    this.last = undefined
    this.accumulator = 0
  }

  /** Forgets the time that no step has used yet. */
  drain(): void {
    this.accumulator = 0
  }

  /** What a frame at `time`, in milliseconds, has to catch up with. */
  advance(time: number): { elapsed: number; steps: number } {
    const elapsed = Math.min(longestFrame, (time - (this.last ?? time)) / 1000)
    this.last = time
    this.accumulator += elapsed
    let steps = 0
    while (this.accumulator >= STEP_SECONDS && steps < mostSteps) {
      this.accumulator -= STEP_SECONDS
      steps += 1
    }
    return { elapsed, steps }
  }
}
