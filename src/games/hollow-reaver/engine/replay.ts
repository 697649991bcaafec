/*
 * Recomputes the result of a run by driving a real Game with the logged actions. Each batch
 * continues at the step where the previous one ended: the game advances in fixed steps up to an
 * action, performs it, and after the last action plays on to the end of the batch. A log that goes
 * backwards, reaches too far or asks for something that the game refuses throws, and the run then
 * stays at the step it had reached.
 */
import type {
  GameCharacter,
  GameCheckpointRequest,
  GameCheckpointResult,
  RankedRunAction,
} from '@/shared/contracts/games.contract'
import { GamePolicy } from '@/shared/contracts/tables/game-policy'
import { Game } from './game'
import { seededRandom } from './random'
import type { Point } from './state'

/** The log can't come from this run. */
export class InvalidReplayError extends Error {
  override name = 'FalseLogError'
}

/** Replays a ranked run from its seed and log, checkpoint by checkpoint, to compute its result. */
export class RunReplay {
  readonly game: Game
  /** Steps replayed so far. */
  tick = 0
  /**
   * Held until the next move action, even across batches.
   */
  private input: Point = { x: 0, y: 0 }

  constructor(character: GameCharacter, seed: number) {
    this.game = new Game(seededRandom(seed))
    this.game.start(character, 'endless')
  }

  /** Replays the run up to the end of this checkpoint. */
  accept(batch: GameCheckpointRequest): GameCheckpointResult {
    const { sequence, through_tick: end, actions, finish } = batch
    if (end < this.tick || end > this.tick + GamePolicy.maxBatchTicks) {
      throw new InvalidReplayError(`A batch can't lead from step ${this.tick} to ${end}`)
    }
    for (const action of actions) {
      // `tick` already stands at the previous action's step, so the actions must be sorted, but
      // several may share a step.
      if (action.tick < this.tick || action.tick > end) {
        throw new InvalidReplayError(`An action of step ${action.tick} is out of order`)
      }
      this.playTo(action.tick)
      if (!this.apply(action)) {
        throw new InvalidReplayError(`The game refuses "${action.type}" at step ${this.tick}`)
      }
    }
    this.playTo(end)
    const { score, kills, bossesKilled: bosses } = this.game
    return { sequence, ticks: this.tick, score, kills, bosses, completed: finish }
  }

  private playTo(tick: number): void {
    while (this.tick < tick) {
      // If the game stops at step 10, the action that resumes it must also carry tick 10. With
      // tick 11, the replay would fail here before applying it.
      if (this.game.state !== 'playing') {
        throw new InvalidReplayError(`Step ${this.tick + 1} came while the game stood still`)
      }
      this.game.update(1 / GamePolicy.framesPerSecond, this.input)
      this.game.drainEvents()
      this.tick += 1
    }
  }

  private apply(action: RankedRunAction): boolean {
    switch (action.type) {
      case 'move':
        this.input = { x: action.x, y: action.y }
        return true
      case 'dash':
        return this.game.dash(action.x, action.y)
      case 'ability':
        return this.game.activate()
      case 'reroll':
        return this.game.reroll()
      case 'choose':
        return this.game.choose(action.id)
    }
  }
}
