import { describeError } from '@/shared/api/errors/error-messages'
import type { GameRunTicket } from '@/shared/contracts/games.contract'
import type {
  HollowReaverMessage,
  HollowReaverRankingMessage,
} from '@/shared/contracts/hollow-reaver.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { requestRunTicket, startGameRun, submitCheckpoint } from './games-api'

type StartMessage = Extract<HollowReaverMessage, { type: 'rank-start' }>
type CheckpointMessage = Extract<HollowReaverMessage, { type: 'rank-checkpoint' }>

/** The game's request. A repeated start reuses the ticket that it already has. */
type RankRelayRequest = { controller: AbortController } & (
  | (StartMessage & { ticket: GameRunTicket | null })
  | CheckpointMessage
)

interface RankingRelayOptions {
  status: AuthSessionState['status']
  userId: string | undefined
  post: (message: HollowReaverRankingMessage) => void
  onScore: () => void
}

/**
 * Forwards the game's ranked run to the server, one request at a time. A relay serves one account: after signing in or
 * out the page creates a new one.
 */
export class RankingRelay {
  private readonly options: RankingRelayOptions
  /** The last request that hasn't succeeded; the game may retry it. */
  private current: RankRelayRequest | undefined
  private isBusy = false

  constructor(options: RankingRelayOptions) {
    this.options = options
    this.sendStatus()
  }

  receive(message: HollowReaverMessage): void {
    switch (message.type) {
      case 'ready':
        this.cancel()
        this.sendStatus()
        break
      case 'rank-start':
        this.run({ ...message, ticket: null, controller: new AbortController() })
        break
      case 'rank-checkpoint':
        this.run({ ...message, controller: new AbortController() })
        break
      case 'rank-retry':
        if (this.current) this.run(this.current)
        break
      case 'rank-disable':
        this.close()
        break
    }
  }

  /** The game continues unranked; it may request another ranked run later. */
  close(): void {
    this.cancel()
    this.options.post({ type: 'rank-disabled' })
  }

  private sendStatus(): void {
    this.options.post({ type: 'rank-auth', status: this.options.status })
  }

  /** Drops the pending request, to which the game no longer expects a response. */
  private cancel(): void {
    this.current?.controller.abort()
    this.current = undefined
    this.isBusy = false
  }

  private async run(request: RankRelayRequest): Promise<void> {
    if (this.isBusy) return
    const { post } = this.options
    this.current = request
    if (!this.isPlayerKnown(request)) {
      const message = 'Не удалось подтвердить аккаунт. Войди снова или продолжи без рейтинга.'
      post({ type: 'rank-failed', message })
      return
    }
    this.isBusy = true
    post({ type: 'rank-pending' })
    const { signal } = request.controller
    try {
      const respond = await this.perform(request, signal)
      signal.throwIfAborted()
      this.current = undefined
      this.isBusy = false
      post(respond)
    } catch (error) {
      if (signal.aborted) return
      this.isBusy = false
      post({ type: 'rank-failed', message: describeError(error) })
    }
  }

  /** A guest may start a run too; it isn't ranked. */
  private isPlayerKnown({ type }: RankRelayRequest): boolean {
    const { status } = this.options
    return status === 'authenticated' || (status === 'guest' && type === 'rank-start')
  }

  private async perform(
    request: RankRelayRequest,
    signal: AbortSignal,
  ): Promise<HollowReaverRankingMessage> {
    if (request.type === 'rank-checkpoint') {
      const { run_id } = request
      const result = await submitCheckpoint(run_id, request.request, { signal })
      signal.throwIfAborted()
      this.options.onScore()
      return { type: 'rank-ack', run_id, result }
    }
    const { character, request_id } = request.request
    const { userId: user_id } = this.options
    if (user_id === undefined) return { type: 'rank-started', request_id, result: null }
    request.ticket ??= await requestRunTicket({ user_id, character }, { signal })
    signal.throwIfAborted()
    const result = await startGameRun({ ...request.ticket, character, user_id }, { signal })
    return { type: 'rank-started', request_id, result }
  }
}
