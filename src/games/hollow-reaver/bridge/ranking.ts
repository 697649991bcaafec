/*
 * Connects the game to the site's ranking through host messages. `startRanking` posts a request
 * and waits for the answer with the same request id; the game then creates its log with
 * `beginRankedRun`, whose checkpoints go out and whose acknowledgements come back through the
 * listener at the end. The module keeps one pending start and one active run, and responses with
 * other ids are dropped. Handlers are optional until `configureRanking` installs them.
 */
import {
  type GameCharacter,
  type GameRun,
  validateGameCheckpointResult,
  validateGameRun,
} from '@/shared/contracts/games.contract'
import { onHostMessage, postToHost } from './messages'
import { RankedRun } from './ranked-run'

interface RankingHandlers {
  onAuth: (status: string) => void
  onFailure: (message: string) => void
  onPending: () => void
  onRecovered: () => void
  /** Called when the game must wait for the server, and when it may continue. */
  onHold: (hold: boolean) => void
  onStatus: (message: string) => void
}

let handlers: RankingHandlers | undefined
let authStatus = 'loading'
let pendingStart: { requestId: string; complete: (run: GameRun | null) => void } | undefined
let activeRun: RankedRun | undefined
let activeId: string | undefined

/**
 * The sign-in status may arrive before the handlers do, so the last known one is passed on
 * immediately.
 */
export function configureRanking(installed: RankingHandlers): void {
  handlers = installed
  handlers.onAuth(authStatus)
}

/** Requests a ranked run. Without one (for guests, or when the player declines) the game is played unranked. */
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

/** The log of the new run; the site's responses go to the latest one. */
export function beginRankedRun(id: string): RankedRun {
  activeRun = new RankedRun({
    send: (request) => postToHost({ type: 'rank-checkpoint', run_id: id, request }),
    onHold: (hold) => handlers?.onHold(hold),
    onStatus: (message) => handlers?.onStatus(message),
  })
  activeId = id
  return activeRun
}

/**
 * A null result is a valid answer and means that the game is played unranked; only a malformed run
 * is an error.
 */
function handleStartResponse(result: unknown): void {
  if (result !== null && !validateGameRun(result)) {
    throw new TypeError('Некорректный рейтинговый забег')
  }
  handlers?.onRecovered()
  pendingStart?.complete(result)
  pendingStart = undefined
}

function handleCheckpointResponse(run: RankedRun, result: unknown): void {
  if (!validateGameCheckpointResult(result)) {
    throw new TypeError('Некорректное подтверждение рейтинга')
  }
  handlers?.onRecovered()
  run.acknowledge(result)
}

/**
 * A start that is still waiting gets null, so the game can begin unranked instead of waiting
 * forever. The hold is lifted explicitly because `disable` does so only for a run that is marked
 * as holding, and there may be no run yet.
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
        handleStartResponse(message['result'])
      }
      break
    case 'rank-ack':
      if (activeRun && message['run_id'] === activeId) {
        handleCheckpointResponse(activeRun, message['result'])
      }
      break
    case 'rank-pending':
      handlers?.onPending()
      break
    case 'rank-failed':
      // Marks the run as holding without calling `onHold`, so that a later acknowledgement or
      // `disable` reports the end of the hold.
      if (activeRun) activeRun.holding = true
      handlers?.onFailure(String(message['message']))
      break
    case 'rank-disabled':
      rankingDisabled()
      break
  }
})
