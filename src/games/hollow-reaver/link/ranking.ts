/*
 * Connects the game to its ranking through messages to the host. startRanking asks for a run and
 * waits; the answer arrives at the listener at the end, which matches it by request id. The run's
 * log then goes out in numbered batches, and each has to be acknowledged before the next is sent.
 * The handlers, the pending start and the active run are held by the module, so there is one of
 * each at a time.
 */
import {
  type GameCharacter,
  type GameCheckpointRequest,
  type GameCheckpointResult,
  type GameRun,
  type RankedRunAction,
  validateGameCheckpointResult,
  validateGameRun,
} from '@/shared/contracts/games.contract'
import { GamePolicy } from '@/shared/contracts/tables/game-policy'
import { onHostMessage, postToHost } from './messages'

const batchTicks = GamePolicy.checkpointSeconds * GamePolicy.framesPerSecond

export interface RankingHandlers {
  onAuth: (status: string) => void
  onFailure: (message: string) => void
  onPending: () => void
  onRecovered: () => void
  /** The game has to wait for the server, or may go on. */
  onHold: (hold: boolean) => void
  onStatus: (message: string) => void
}

let handlers: RankingHandlers | undefined
/**
 * Kept so that handlers installed after the host's message still learn the status.
 */
let authStatus = 'loading'
let pendingStart: { requestId: string; complete: (run: GameRun | null) => void } | undefined
let activeRun: RankedRun | undefined

export function configureRanking(installed: RankingHandlers): void {
  handlers = installed
  handlers.onAuth(authStatus)
}

/** Asks for a run that counts. Without one (a guest, or ranking given up) the game plays unranked. */
export function startRanking(character: GameCharacter): Promise<GameRun | null> {
  return new Promise((complete) => {
    const requestId = crypto.randomUUID()
    pendingStart = { requestId, complete }
    postToHost({ type: 'rank-start', request: { character, request_id: requestId } })
  })
}

export function retryRanking(): void {
  postToHost({ type: 'rank-retry' })
}

export function disableRanking(): void {
  postToHost({ type: 'rank-disable' })
}

/**
 * The conditional type makes Omit apply to each kind of action separately, so each keeps its own
 * fields, such as x and y of a move.
 */
type Logged<Action> = Action extends RankedRunAction ? Omit<Action, 'tick'> : never

interface Input {
  x: number
  y: number
}

/**
 * Logs what the player does, step by step, and sends it to the server, which plays the run again and
 * so finds its score.
 */
export class RankedRun {
  readonly id: string
  tick = 0
  sequence = 0
  acknowledgedTick = 0
  commands: RankedRunAction[] = []
  pending: GameCheckpointRequest | undefined
  finishing = false
  completed = false
  disabled = false
  holding = false
  #input: Input = { x: 0, y: 0 }

  constructor(id: string) {
    this.id = id
    activeRun = this
  }

  /** Ended in the game, but not yet in the ranking. */
  get unsaved(): boolean {
    return this.finishing && !this.completed && !this.disabled
  }

  /**
   * The tick is the number of finished steps, so an action belongs to the step that comes next.
   */
  action(action: Logged<RankedRunAction>): void {
    if (!this.disabled) this.commands.push({ ...action, tick: this.tick })
  }

  /** Before a step: logs the movement when it has changed. */
  update({ x, y }: Input): void {
    if (this.disabled || (x === this.#input.x && y === this.#input.y)) return
    this.#input = { x, y }
    this.action({ type: 'move', x, y })
  }

  /** After a step. */
  advance(): void {
    if (this.disabled) return
    this.tick += 1
    this.flush()
    // The game may run ahead of the last acknowledged tick only by this much; then it is held
    // until acknowledge or disable releases it.
    if (this.tick - this.acknowledgedTick < GamePolicy.maxBatchTicks) return
    this.holding = true
    handlers?.onHold(true)
  }

  finish(): void {
    if (this.disabled) return
    this.finishing = true
    this.flush()
  }

  /** Sends what is due; one batch at a time. */
  flush(): void {
    if (this.disabled || this.completed || this.pending) return
    // Measured from the last acknowledged tick. If a batch were 600 ticks, tick 1250 with 600
    // acknowledged would send everything up to 1250. The final batch goes out whatever its length.
    if (!this.finishing && this.tick - this.acknowledgedTick < batchTicks) return
    this.sequence += 1
    this.pending = {
      sequence: this.sequence,
      through_tick: this.tick,
      actions: this.commands,
      finish: this.finishing,
    }
    // A new array, because the pending request keeps the old one.
    this.commands = []
    handlers?.onStatus('Сохраняем забег…')
    postToHost({ type: 'rank-checkpoint', run_id: this.id, request: this.pending })
  }

  acknowledge(result: GameCheckpointResult): void {
    if (!this.pending || result.sequence !== this.pending.sequence) return
    this.acknowledgedTick = result.ticks
    // Set before onStatus, so that a handler which reads unsaved sees the new value.
    this.completed = result.completed
    this.pending = undefined
    handlers?.onStatus(result.completed ? 'Результат сохранён в рейтинге' : '')
    this.#release()
    // Sends what came up while the batch was pending, including a finish that had to wait.
    this.flush()
  }

  /** The rest of the run doesn't count. One that is saved already stays saved. */
  disable(): void {
    this.disabled = true
    this.commands = []
    this.pending = undefined
    if (!this.completed) handlers?.onStatus('Забег без рейтинга')
    this.#release()
  }

  #release(): void {
    if (!this.holding) return
    this.holding = false
    handlers?.onHold(false)
  }
}

function startAnswered(result: unknown): void {
  if (result !== null && !validateGameRun(result)) {
    throw new TypeError('Некорректный рейтинговый забег')
  }
  handlers?.onRecovered()
  pendingStart?.complete(result)
  pendingStart = undefined
}

function checkpointAnswered(run: RankedRun, result: unknown): void {
  if (!validateGameCheckpointResult(result)) {
    throw new TypeError('Некорректное подтверждение рейтинга')
  }
  handlers?.onRecovered()
  run.acknowledge(result)
}

/**
 * Also answers a start that is still waiting, since the game would otherwise never begin. The last
 * onHold ends a hold even if no run was marked as holding.
 */
function rankingDisabled(): void {
  handlers?.onRecovered()
  pendingStart?.complete(null)
  pendingStart = undefined
  activeRun?.disable()
  handlers?.onHold(false)
}

onHostMessage((message) => {
  switch (message['type']) {
    case 'rank-auth':
      authStatus = String(message['status'])
      handlers?.onAuth(authStatus)
      break
    case 'rank-started':
      if (pendingStart && message['request_id'] === pendingStart.requestId) {
        startAnswered(message['result'])
      }
      break
    case 'rank-ack':
      if (activeRun && message['run_id'] === activeRun.id) {
        checkpointAnswered(activeRun, message['result'])
      }
      break
    case 'rank-pending':
      handlers?.onPending()
      break
    case 'rank-failed':
      // Marks the run as held without calling onHold, so that the next acknowledgement or disable
      // reports the end of the hold.
      if (activeRun) activeRun.holding = true
      handlers?.onFailure(String(message['message']))
      break
    case 'rank-disabled':
      rankingDisabled()
      break
  }
})
