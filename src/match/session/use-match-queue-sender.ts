/*
 * Builds a list of title ids for a round and sends it as a 'rec_list' command. Three callers share
 * the RoundState in the ref: an effect that starts the round's first build, an effect that answers
 * a resync request, and the returned function. The effect that creates the RoundState must stay
 * above the other two, since effects run in order and those read the ref.
 */
import { type Dispatch, useEffect, useEffectEvent, useRef } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import type { MatchCommand } from '@/shared/contracts/match.contract'
import { buildMatchQueue } from './match-queue'
import type { MatchSessionAction, MatchSessionState } from './match-session-state'

/** The proposal for the queue after the current round. */
interface RoundState {
  readonly round: number
  /**
   * Stays true after a failed build, so the round isn't started again by itself.
   */
  hasStarted: boolean
  /**
   * Set while a build runs. It serves both as a lock and as the way to cancel the build.
   */
  build: AbortController | null
  /**
   * Null until a build succeeds. It is stored before sending, so that a resync request can reuse
   * it.
   */
  proposal: number[] | null
}

interface QueueSenderOptions {
  state: MatchSessionState
  enabled: boolean
  dispatch: Dispatch<MatchSessionAction>
  /** False if the socket isn't open. */
  sendCommand: (command: MatchCommand) => boolean
}

/**
 * Proposes titles for the next queue, once per round and when the server requests it. Returns a function that builds a
 * new proposal.
 */
export function useMatchQueueSender(options: QueueSenderOptions): () => void {
  const { state, enabled, dispatch, sendCommand } = options
  const { round, resyncRound, waitingForSync, queueLoading } = state
  const current = useRef<RoundState>(null)

  useEffect(() => {
    if (!enabled || round === null) return
    const roundState: RoundState = { round, hasStarted: false, build: null, proposal: null }
    current.current = roundState
    return () => {
      current.current = null
      roundState.build?.abort()
      // An aborted build returns before it reports the end of loading, so the cleanup does that.
      dispatch({ type: 'queue_loading', value: false })
    }
  }, [enabled, round, dispatch])

  // A closed socket and a throwing sendCommand both end the session with a message.
  function propose(ids: number[], forRound: number): void {
    try {
      if (sendCommand({ type: 'rec_list', round: forRound, ids })) return
      const message = 'Соединение недоступно. Повторите подключение.'
      dispatch({ type: 'session_failed', message })
    } catch (error) {
      dispatch({ type: 'session_failed', message: describeError(error) })
    }
  }

  async function build(): Promise<void> {
    // Held in a local variable, because after the await the ref may already belong to the next
    // round.
    const roundState = current.current
    if (!roundState || roundState.build) return
    const controller = new AbortController()
    const { signal } = controller
    roundState.hasStarted = true
    roundState.build = controller
    dispatch({ type: 'queue_loading', value: true })
    dispatch({ type: 'waiting_for_sync', value: true })
    try {
      const ids = await buildMatchQueue(state.matches, state.votedIds, signal)
      if (signal.aborted) return
      roundState.proposal = ids
      propose(ids, roundState.round)
    } catch (error) {
      if (signal.aborted) return
      toastError(error)
      dispatch({ type: 'queue_failed' })
    }
    roundState.build = null
    dispatch({ type: 'queue_loading', value: false })
  }

  const startRound = useEffectEvent(() => {
    if (current.current?.hasStarted === false) void build()
  })
  const isDue = enabled && waitingForSync && !queueLoading
  useEffect(() => {
    if (isDue && round !== null) startRound()
  }, [isDue, round])

  const answerResync = useEffectEvent(() => {
    const roundState = current.current
    // If a build is still running, build returns at once and the running one sends the answer.
    if (roundState?.proposal) propose(roundState.proposal, roundState.round)
    else void build()
    // The server may send the same request again.
    dispatch({ type: 'resync_answered' })
  })
  // A request for another round is ignored: with round 3, a resyncRound of 2 does nothing.
  const isResyncRequested = enabled && round !== null && resyncRound === round
  useEffect(() => {
    if (isResyncRequested) answerResync()
  }, [isResyncRequested])

  return () => void build()
}
