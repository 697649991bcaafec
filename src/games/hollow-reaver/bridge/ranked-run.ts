import type {
  GameCheckpointRequest,
  GameCheckpointResult,
  RankedRunAction,
} from '@/shared/contracts/games.contract'
import { GamePolicy } from '@/shared/contracts/tables/game-policy'

const batchTicks = GamePolicy.checkpointSeconds * GamePolicy.framesPerSecond

type LoggedAction<Action> = Action extends RankedRunAction ? Omit<Action, 'tick'> : never

interface Input {
  x: number
  y: number
}

interface RankingLink {
  send: (batch: GameCheckpointRequest) => void
  /** Called when the game must wait for the server, and when it may continue. */
  onHold: (hold: boolean) => void
  onStatus: (message: string) => void
}

/** Records the player's input step by step and sends it to the server, which replays the run to compute its score. */
export class RankedRun {
  private readonly callbacks: RankingLink
  tick = 0
  sequence = 0
  acknowledgedTick = 0
  commands: RankedRunAction[] = []
  pending: GameCheckpointRequest | undefined
  finishing = false
  completed = false
  disabled = false
  holding = false
  private input: Input = { x: 0, y: 0 }

  constructor(callbacks: RankingLink) {
    this.callbacks = callbacks
  }

  /** The run has ended, but its result isn't in the ranking yet. */
  get unsaved(): boolean {
    return this.finishing && !this.completed && !this.disabled
  }

  action(action: LoggedAction<RankedRunAction>): void {
    if (!this.disabled) this.commands.push({ ...action, tick: this.tick })
  }

  /** Call before a step: records the movement if it has changed. */
  update({ x, y }: Input): void {
    if (this.disabled || (x === this.input.x && y === this.input.y)) return
    this.input = { x, y }
    this.action({ type: 'move', x, y })
  }

  /** Call after a step. */
  advance(): void {
    if (this.disabled) return
    this.tick += 1
    this.flush()
    if (this.tick - this.acknowledgedTick < GamePolicy.maxBatchTicks) return
    this.holding = true
    this.callbacks.onHold(true)
  }

  finish(): void {
    if (this.disabled) return
    this.finishing = true
    this.flush()
  }

  /** Sends pending checkpoints, one at a time. */
  flush(): void {
    if (this.disabled || this.completed || this.pending) return
    if (!this.finishing && this.tick - this.acknowledgedTick < batchTicks) return
    this.sequence += 1
    this.pending = {
      sequence: this.sequence,
      through_tick: this.tick,
      actions: this.commands,
      finish: this.finishing,
    }
    this.commands = []
    this.callbacks.onStatus('Сохраняем забег…')
    this.callbacks.send(this.pending)
  }

  acknowledge(result: GameCheckpointResult): void {
    if (!this.pending || result.sequence !== this.pending.sequence) return
    this.acknowledgedTick = result.ticks
    this.completed = result.completed
    this.pending = undefined
    this.callbacks.onStatus(result.completed ? 'Результат сохранён в рейтинге' : '')
    this.release()
    this.flush()
  }

  /** Excludes the rest of the run from the ranking. A result that is already saved stays. */
  disable(): void {
    this.disabled = true
    this.commands = []
    this.pending = undefined
    if (!this.completed) this.callbacks.onStatus('Забег без рейтинга')
    this.release()
  }

  private release(): void {
    if (!this.holding) return
    this.holding = false
    this.callbacks.onHold(false)
  }
}
