/*
 * Keeps the tickets, runs and best results of the game, and verifies scores by replaying the
 * players' inputs on the server. A ticket leads to one run, whose character and seed set up the
 * replay; numbered batches then advance it and each accepted one may improve the player's best
 * result. Once a replay is over or has failed, the run takes no new batches, but results already
 * given can still be fetched again.
 */
import { randomInt, randomUUID } from 'node:crypto'
import { InvalidReplayError, RunReplay } from '@/games/hollow-reaver/engine/replay'
import type {
  GameCheckpointRequest,
  GameCheckpointResult,
  GameRun,
  GameRunRequest,
  GameRunTicket,
  GameRunTicketRequest,
} from '@/shared/contracts/games.contract'
import { ApiError } from '../api'
import { randomToken } from '../people/accounts'
import { type BestRun, seedLeaderboard } from '../seed/game-leaderboard'
import { stateSlice } from '../state-and-clock'

interface StartedRun {
  response: GameRun
  playerId: string
  character: BestRun['character']
  /** Replays the player's inputs. Removed once the run is over or its log was invalid. */
  replay: RunReplay | undefined
  /** The result of each batch. Sending a batch again returns the same result. */
  results: GameCheckpointResult[]
}

/** The game's ranked runs. */
class RankedRuns {
  /** Every player's best run, by user id. */
  readonly best = seedLeaderboard()
  /**
   * Keyed by the ticket's token. `run` is filled in by the first start, which makes later starts
   * return the same run.
   */
  private readonly tickets = new Map<string, GameRunRequest & { run?: StartedRun }>()
  private readonly runs = new Map<string, StartedRun>()

  issueTicket(request: GameRunTicketRequest): GameRunTicket {
    const response = { request_id: randomUUID(), ticket: randomToken() }
    this.tickets.set(response.ticket, { ...request, ...response })
    return response
  }

  /** Idempotent: a ticket always returns the same run. */
  start({ ticket, request_id, character, user_id }: GameRunRequest): GameRun {
    const issued = this.tickets.get(ticket)
    // The ticket is bound to the request id, character and user it was issued for. An unknown
    // ticket fails the first comparison, so `issued` is defined below.
    const isValid =
      issued?.request_id === request_id &&
      issued.character === character &&
      issued.user_id === user_id
    if (!isValid) throw new ApiError(409, 'GAME_RUN_CONFLICT')
    issued.run ??= this.createRun(user_id, character)
    return issued.run.response
  }

  private createRun(playerId: string, character: BestRun['character']): StartedRun {
    // The seed is a whole number from 0 to 2 ** 32 - 1. The client receives it in the response,
    // and the replay here starts from the same one.
    const response = { id: randomUUID(), seed: randomInt(2 ** 32) }
    const replay = new RunReplay(character, response.seed)
    const run = { response, playerId, character, replay, results: [] }
    this.runs.set(response.id, run)
    return run
  }

  accept(runId: string, playerId: string, batch: GameCheckpointRequest): GameCheckpointResult {
    const run = this.runs.get(runId)
    if (!run) throw new ApiError(409, 'GAME_RUN_EXPIRED')
    if (run.playerId !== playerId) throw new ApiError(403, 'GAME_RUN_OWNER_CHANGED')
    const { results, replay } = run
    // Batches count from 1, so batch 1 is at index 0. This comes before the checks below so that a
    // repeated batch gets its result even after the run has ended.
    const saved = results[batch.sequence - 1]
    if (saved) return saved
    // Must precede the check of the replay: a completed run has none either and would be reported
    // as invalid.
    if (results.at(-1)?.completed) throw new ApiError(409, 'GAME_RUN_EXPIRED')
    if (!replay) throw new ApiError(422, 'GAME_REPLAY_INVALID')
    // With two results saved, only batch 3 is accepted. Checked before the replay is detached, so
    // a batch out of order doesn't end the run.
    if (batch.sequence !== results.length + 1) throw new ApiError(409, 'GAME_RUN_CONFLICT')

    // A batch that fails validation has been replayed in part: the replay can't continue.
    run.replay = undefined
    // If this throws, nothing is saved and the replay stays detached, so further new batches are
    // refused.
    const result = replayBatch(replay, batch)
    if (!result.completed) run.replay = replay
    results.push(result)
    this.saveBest(run, result)
    return result
  }

  private saveBest({ playerId, character }: StartedRun, result: GameCheckpointResult): void {
    const { score, ticks, kills, bosses } = result
    // Runs after each accepted batch, so an unfinished run counts too. An equal score keeps the
    // earlier run, and a score of 0 is never stored.
    if (score <= (this.best.get(playerId)?.score ?? 0)) return
    this.best.set(playerId, { character, score, ticks, kills, bosses })
  }
}

function replayBatch(replay: RunReplay, batch: GameCheckpointRequest): GameCheckpointResult {
  try {
    return replay.accept(batch)
  } catch (error) {
    // Only a replay's own objection becomes an API error; other errors pass through unchanged.
    if (error instanceof InvalidReplayError) throw new ApiError(422, 'GAME_REPLAY_INVALID')
    throw error
  }
}

export const rankedRuns = stateSlice(() => new RankedRuns())
