/*
 * Runs one member's match session by joining a reducer, an initial fetch, a reconnecting socket,
 * the queue sender and the voting. The fetch fills the state first, and only then is the socket
 * enabled. From there socket events change the state, and the queue sender and the vote react to
 * it by sending commands through the same validated sendCommand. The hook returns the whole state
 * together with the two top cards and the actions for the page.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type Dispatch,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useReducer,
  useRef,
} from 'react'
import { useNavigate } from 'react-router'
import { AppError, isNotFoundError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { toastError } from '@/shared/api/errors/toast-error'
import { useReconnectingWebSocket } from '@/shared/api/realtime/use-reconnecting-web-socket'
import { type MatchCommand, validateMatchCommand } from '@/shared/contracts/match.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import { finishMatchSession, matchSessionQuery, openMatchSocket } from '../match-api'
import {
  initialMatchSessionState,
  type MatchSessionAction,
  type MatchSessionState,
  matchSessionReducer,
  selectOpenCards,
} from './match-session-state'
import { parseMatchEvent, useMatchEventHandler } from './use-match-event-handler'
import { useMatchQueueSender } from './use-match-queue-sender'

/**
 * A match session from the side of one member. The server creates the queues, counts the votes and finds the matches.
 */
export function useMatchSession(sessionId: string, userId: string) {
  const [state, dispatch] = useReducer(matchSessionReducer, initialMatchSessionState)
  const { phase, session, sessionError, pendingVote } = state
  const isSwiping = phase === 'swiping'
  useMatchBootstrap({ sessionId, userId, state, dispatch })

  // Needs the session in the state to be the requested one, so no socket is enabled before the
  // fetch has succeeded or while a previous session is still held. The results phase turns it off.
  const { send, isConnected } = useReconnectingWebSocket({
    key: `${userId}:${sessionId}`,
    enabled: session?.id === sessionId && phase !== 'results',
    connect: (signal) => openMatchSocket(sessionId, signal),
    parseMessage: parseMatchEvent,
    ...useMatchEventHandler({ sessionId, userId, dispatch }),
  })
  // Returns false if the command wasn't sent. It may also throw, so both users of it, the queue
  // sender and the vote, call it inside a try.
  const sendCommand = (command: MatchCommand) =>
    send(requireValid(command, validateMatchCommand, 'Некорректная команда совместного подбора'))

  const reloadQueue = useMatchQueueSender({
    state,
    enabled: isSwiping && isConnected && sessionError === null,
    dispatch,
    sendCommand,
  })
  // Missing cards become null: one open card gives that card and null, an empty queue gives null
  // twice.
  const [currentAnime = null, nextAnime = null] = selectOpenCards(state)
  const vote = useMatchVote({ animeId: currentAnime?.id, pendingVote, dispatch, sendCommand })

  const { run, pending: finishing } = useScopedOperation(isSwiping ? sessionId : null)
  const finish = () =>
    void run(
      async (signal) => {
        // Swallowing that one code makes the operation resolve just as after a successful request.
        // Other errors reject it.
        try {
          await finishMatchSession(sessionId, signal)
        } catch (error) {
          // The partner has already ended the session.
          const hasEnded = error instanceof AppError && error.code === 'MATCH_SESSION_UNAVAILABLE'
          if (!hasEnded) throw error
        }
      },
      () => dispatch({ type: 'session_finished' }),
    )
  return { ...state, currentAnime, nextAnime, finishing, vote, finish, reloadQueue }
}

export type RunningMatchSession = ReturnType<typeof useMatchSession>

interface BootstrapOptions {
  sessionId: string
  userId: string
  state: MatchSessionState
  dispatch: Dispatch<MatchSessionAction>
}

/** Fetches the session once, and again after back navigation. */
function useMatchBootstrap({ sessionId, userId, state, dispatch }: BootstrapOptions): void {
  const navigate = useNavigate()
  // Leaving the loading phase disables the query, so a running session isn't fetched again over
  // the state that the socket keeps up to date.
  const { data, error, isFetchedAfterMount } = useQuery({
    ...matchSessionQuery(sessionId, userId),
    enabled: state.phase === 'loading',
  })
  // A missing session sends the viewer back to the start page, replacing the history entry so that
  // the Back button doesn't return here. Other errors stay on the page as a failed session.
  const handleError = useEffectEvent((loadError: Error) => {
    if (!isNotFoundError(loadError)) {
      dispatch({ type: 'session_failed', message: describeError(loadError) })
      return
    }
    toast.error('Сессия не найдена')
    navigate('/match', { replace: true })
  })
  useEffect(() => {
    // The query cache may hold the session from an earlier visit. It is passed over until a fetch
    // made since this mount has ended.
    if (!isFetchedAfterMount) return
    if (error) handleError(error)
    else if (data) dispatch({ type: 'bootstrap_loaded', session: data })
  }, [isFetchedAfterMount, data, error, dispatch])
}

interface VoteOptions {
  /** The current card. */
  animeId: number | undefined
  /**
   * Null when no vote awaits its confirmation.
   */
  pendingVote: number | null
  dispatch: Dispatch<MatchSessionAction>
  sendCommand: (command: MatchCommand) => boolean
}

/** One vote at a time. It is pending until the server confirms it. */
function useMatchVote({ animeId, pendingVote, dispatch, sendCommand }: VoteOptions) {
  // A ref and not a state, because two clicks before the next render would both see pendingVote as
  // null. The ref blocks the second at once.
  const isVoting = useRef(false)
  // After every render, because a vote that fails at once doesn't change the state.
  useLayoutEffect(() => {
    isVoting.current = pendingVote !== null
  })
  return (votedId: number, liked: boolean): void => {
    // Also drops a late click for a card that is no longer current. Without a card animeId is
    // undefined, which no votedId equals.
    if (votedId !== animeId || isVoting.current) return
    try {
      // If this throws, nothing is assigned and the viewer can vote again.
      isVoting.current = sendCommand({ type: 'vote', anilist_id: votedId, liked })
    } catch (error) {
      toastError(error)
      return
    }
    if (isVoting.current) {
      dispatch({ type: 'vote_submitted', animeId: votedId })
      return
    }
    toast.error('Соединение потеряно. Ожидаем восстановление...')
    // The queue sender looks at this flag. When a reconnect enables it again, it starts with a
    // fresh RoundState and can propose for the same round.
    dispatch({ type: 'waiting_for_sync', value: true })
  }
}
