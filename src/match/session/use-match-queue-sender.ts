import { type Dispatch, useEffect, useEffectEvent, useRef } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import type { MatchCommand } from '@/shared/contracts/match.contract'
import { buildMatchQueue } from './match-queue'
import type { MatchSessionAction, MatchSessionState } from './match-session-state'

/** The proposal for the queue after the current round. */
interface Turn {
  readonly round: number
  isBegun: boolean
  build: AbortController | null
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
  const current = useRef<Turn>(null)

  useEffect(() => {
    if (!enabled || round === null) return
    const turn: Turn = { round, isBegun: false, build: null, proposal: null }
    current.current = turn
    return () => {
      current.current = null
      turn.build?.abort()
      dispatch({ type: 'queue_loading', value: false })
    }
  }, [enabled, round, dispatch])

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
    const turn = current.current
    if (!turn || turn.build) return
    const building = new AbortController()
    const { signal } = building
    turn.isBegun = true
    turn.build = building
    dispatch({ type: 'queue_loading', value: true })
    dispatch({ type: 'waiting_for_sync', value: true })
    try {
      const ids = await buildMatchQueue(state.matches, state.votedIds, signal)
      if (signal.aborted) return
      turn.proposal = ids
      propose(ids, turn.round)
    } catch (error) {
      if (signal.aborted) return
      toastError(error)
      dispatch({ type: 'queue_failed' })
    }
    turn.build = null
    dispatch({ type: 'queue_loading', value: false })
  }

  const beginTurn = useEffectEvent(() => {
    if (current.current?.isBegun === false) void build()
  })
  const isDue = enabled && waitingForSync && !queueLoading
  useEffect(() => {
    if (isDue && round !== null) beginTurn()
  }, [isDue, round])

  const answerServer = useEffectEvent(() => {
    const turn = current.current
    if (turn?.proposal) propose(turn.proposal, turn.round)
    else void build()
    // The server may send the same request again.
    dispatch({ type: 'resync_answered' })
  })
  const isAsked = enabled && round !== null && resyncRound === round
  useEffect(() => {
    if (isAsked) answerServer()
  }, [isAsked])

  return () => void build()
}
